#pragma once

#include "content/maps/GenericContentMap.h"

#include <string>

// The list from which the sound designers' tables of names can be written. Nothing at run time reads it.
namespace Tessarine {

namespace Content {

/// One name that the sound banks know.
class AudioIdDescription : public Engine::Asset, public IContentItem {
public:
    static void Describe(Engine::Fields<AudioIdDescription>& fields)
    {
        fields.Add("Value", &AudioIdDescription::Value);
    }

    const std::string& Key() const override { return Name(); }

    std::string Value;
};

class AudioIdList : public ContentList<AudioIdDescription> {};

} // namespace Content

class AudioIds : public GenericContentMap<AudioIds, Content::AudioIdList, Content::AudioIdDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllAudioIds_List";
};

} // namespace Tessarine
