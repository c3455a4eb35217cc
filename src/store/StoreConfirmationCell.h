#pragma once

#include "engine/scene/Component.h"

namespace Engine {
class Image;
class Label;
} // namespace Engine

namespace Tessarine {

class IIconItem;

/// Shows one item that the player was given: its icon, and how many or for how long.
class StoreConfirmationCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<StoreConfirmationCell>& fields);

    void Initialize(const IIconItem& iconItem, int count);

private:
    Engine::Handle<Engine::Image> itemImage;
    Engine::Handle<Engine::Label> countText;
};

} // namespace Tessarine
