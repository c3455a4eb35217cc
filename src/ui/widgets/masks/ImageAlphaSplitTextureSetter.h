#pragma once

#include "engine/ui/Image.h"

namespace Tessarine {

/// Tells the material of the image beside it when the image's sprite keeps its alpha in a separate texture.
class ImageAlphaSplitTextureSetter : public Engine::Component, public Engine::IMaterialModifier {
public:
    void ModifyMaterial(Engine::Material& material) override;

protected:
    void OnCreate() override;

private:
    Engine::Handle<Engine::Image> image;
};

} // namespace Tessarine
