#pragma once

#include <string>

#include "engine/core/Object.h"
#include "engine/reflect/Fields.h"

namespace Engine {

/// Named content. There is one shared, mutable instance of each; it is owned by its library and held by plain pointer.
class Asset : public Object {
public:
    static void Describe(Fields<Asset>&) {}

    const std::string& Name() const { return name; }
    void SetName(std::string newName) { name = std::move(newName); }

    /// Whether it refers to templates, itself or through other assets.
    bool LeadsToTemplates() const { return leadsToTemplates; }
    void SetLeadsToTemplates(bool value) { leadsToTemplates = value; }

    /// Called once the fields are read. In a circle of references, the assets referred to may not be read yet.
    virtual void OnLoaded() {}

private:
    std::string name;
    bool leadsToTemplates = false;
};

/// The contents of a file: `X.txt` or `X.level.json` is the text asset X.
class TextAsset : public Asset {
public:
    static void Describe(Fields<TextAsset>& fields) { fields.Add("text", &TextAsset::text); }

    std::string text;
};

} // namespace Engine
