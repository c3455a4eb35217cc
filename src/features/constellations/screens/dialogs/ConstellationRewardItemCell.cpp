/*
 * Fills a reward cell with a picture and a bare number, and lets a cell serve as the template for
 * others: AddCopyTo clones it into a row, fills the clone and returns its object.
 */
#include "features/constellations/screens/dialogs/ConstellationRewardItemCell.h"

#include "app/App.h"
#include "app/localization/ILocalizer.h"
#include "engine/render/Sprite.h"
#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Tessarine::Ui {

void ConstellationRewardItemCell::Describe(Engine::Fields<ConstellationRewardItemCell>& fields)
{
    fields.Add("ItemImage", &ConstellationRewardItemCell::ItemImage);
    fields.Add("ItemText", &ConstellationRewardItemCell::ItemText);
}

void ConstellationRewardItemCell::Initialize(Engine::Sprite* sprite, int count)
{
    ItemImage->SetSprite(Engine::Handle<Engine::Sprite>(sprite));
    App::Localizer().UpdateTextWithString(*ItemText, std::to_string(count));
}

Engine::SceneObject& ConstellationRewardItemCell::AddCopyTo(Engine::Handle<Engine::SceneObject> row,
                                                            Engine::Sprite* sprite, int count)
{
    const auto cell = Instantiate(Engine::Handle<ConstellationRewardItemCell>(this), row);
    cell->Initialize(sprite, count);
    // PopulateRewards switches the template off before it asks for copies, so each copy is
    // switched on explicitly, once its picture and count are in place.
    cell->Owner().SetActive(true);
    return cell->Owner();
}

} // namespace Tessarine::Ui
