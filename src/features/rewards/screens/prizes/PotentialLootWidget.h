#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine {

class SurpriseLootDescription;
class SurpriseLootTableDescription;

/// A loot's icon and quantity. The labels and the background may be missing.
class SurpriseLootCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<SurpriseLootCell>& fields);

    void Load(const SurpriseLootDescription& loot, bool showBackground);

private:
    Engine::Handle<Engine::Label> quantityText;
    Engine::Handle<Engine::Label> quantityTexttext;
    Engine::Handle<Engine::Image> iconImage;
    Engine::Handle<Engine::Image> backgroundImage;
};

/// A row of the prizes that a table may pay. It follows the daily challenge from one day to the next.
class PotentialLootWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<PotentialLootWidget>& fields);

    void Refresh();

private:
    void OnFirstRun() override;

    SurpriseLootTableDescription* lootTable = nullptr;
    Engine::Handle<Engine::SceneObject> prizePreviewParent;
    Engine::Handle<SurpriseLootCell> prizePreviewCell;
    bool showCellBackgrounds = true;
};

} // namespace Tessarine
