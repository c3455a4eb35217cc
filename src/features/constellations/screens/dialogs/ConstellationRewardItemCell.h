#pragma once

#include "engine/scene/SceneObject.h"

namespace Engine {
class Image;
class Label;
class Sprite;
} // namespace Engine

namespace Tessarine::Ui {

/// One reward: its picture, and how many.
class ConstellationRewardItemCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<ConstellationRewardItemCell>& fields);

    void Initialize(Engine::Sprite* sprite, int count);
    /// For a template: shows a reward at the end of the row.
    Engine::SceneObject& AddCopyTo(Engine::Handle<Engine::SceneObject> row, Engine::Sprite* sprite, int count);

private:
    Engine::Handle<Engine::Image> ItemImage;
    Engine::Handle<Engine::Label> ItemText;
};

} // namespace Tessarine::Ui
