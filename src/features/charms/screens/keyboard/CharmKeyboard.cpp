/*
 * Builds a horizontally scrolling strip of charm categories and returns what the player writes
 * through one of two callbacks. Open runs as a routine over several frames: it sorts the charms by
 * category, creates containers and tabs, measures them and then sets initialized, before which
 * scrolling and jumping do nothing. From then on OnScroll shows the containers near the view,
 * hides the rest and highlights one tab. Containers and their left edges share an index, so
 * neither list may be reordered alone. The row chosen by SetInputLimit is the one that is edited
 * and read on closing.
 */
#include "features/charms/screens/keyboard/CharmKeyboard.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "audio/AudioEventList.h"
#include "audio/SoundManager.h"
#include "engine/scene/World.h"
#include "engine/ui/controls/Button.h"
#include "engine/ui/controls/ScrollView.h"
#include "engine/ui/layout/LineLayout.h"
#include "features/charms/CharmList.h"
#include "features/charms/CharmSetDescription.h"
#include "features/charms/screens/keyboard/CharmCategoryContainer.h"
#include "features/charms/screens/keyboard/CharmInputField.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "social/friends/ProfileDialog.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using Kestro::Audio::AudioEventList;
using Kestro::Audio::PlaySound;

namespace {

constexpr size_t RECENT_CHARM_COUNT = 12;
const Engine::Color FADED{1, 1, 1, 0.25f};

bool IsOwned(const CharmDescription* charm)
{
    return Inventory().IsUnlocked(charm);
}

// A charm that belongs to no set is not offered, even if it is owned.
bool IsOffered(const CharmDescription* charm)
{
    return IsOwned(charm) && charm->setDescription() && charm->setDescription()->IsCurrentlyAvailable();
}

/// Newest first, topped up with others that the player owns.
std::vector<const CharmDescription*> RecentCharms()
{
    const std::vector<std::string> recentKeys = Profile().GetRecentlyUsedCharms();
    std::vector<const CharmDescription*> charms;
    for (const std::string& key : recentKeys) {
        if (const CharmDescription* charm = CharmList::GetCharmDescription(key)) {
            charms.push_back(charm);
        }
    }

    size_t count = recentKeys.size();
    // Owned charms fill what the history leaves free: with 5 known recent keys, up to 7 others are
    // added to reach 12. The search through recentKeys keeps a charm from appearing twice. A
    // history longer than 12 is kept whole.
    for (const CharmDescription* charm : CharmList::Instance()->AllItems) {
        if (count < RECENT_CHARM_COUNT && IsOwned(charm) && std::ranges::count(recentKeys, charm->Name()) == 0) {
            charms.push_back(charm);
            ++count;
        }
    }
    return charms;
}

} // namespace

void CharmKeyboard::Describe(Engine::Fields<CharmKeyboard>& fields)
{
    fields.Add("maxCharmsToProcessPerFrame", &CharmKeyboard::maxCharmsToProcessPerFrame);
    fields.Add("potentiallyVisiblePaddingPercent", &CharmKeyboard::potentiallyVisiblePaddingPercent);
    fields.Add("scrollDistanceThreshold", &CharmKeyboard::scrollDistanceThreshold);
    fields.Add("categories", &CharmKeyboard::categories);
    fields.Add("categoryIcons", &CharmKeyboard::categoryIcons);
    fields.Add("scrollArea", &CharmKeyboard::scrollArea);
    fields.Add("inputField", &CharmKeyboard::inputField);
    fields.Add("inputFieldSingle", &CharmKeyboard::inputFieldSingle);
    fields.Add("categoryList", &CharmKeyboard::categoryList);
    fields.Add("recentlyUsedCategory", &CharmKeyboard::recentlyUsedCategory);
    fields.Add("categoryContainerPrefab", &CharmKeyboard::categoryContainerPrefab);
    fields.Add("categoryIconPrefab", &CharmKeyboard::categoryIconPrefab);
    fields.Add("inset", &CharmKeyboard::inset);
    fields.Add("insetSingle", &CharmKeyboard::insetSingle);
    fields.Add("noCharmsText", &CharmKeyboard::noCharmsText);
    fields.Method("OnCloseClick", &CharmKeyboard::OnCloseClick);
    fields.Method("OnCancelClick", &CharmKeyboard::OnCancelClick);
    fields.Method("OnScroll", &CharmKeyboard::OnScroll);
    fields.Method("OnSpaceClicked", &CharmKeyboard::OnSpaceClicked);
    fields.Method("OnBackspaceClicked", &CharmKeyboard::OnBackspaceClicked);
}

// Charms already written stay in their old row, and OnCloseClick reads only the active one, so
// choose the limit before anything is written.
void CharmKeyboard::SetInputLimit(int limit)
{
    const bool isSingle = limit == 1;
    inputFieldSingle->Owner().SetActive(isSingle);
    insetSingle->SetActive(isSingle);
    inputField->Owner().SetActive(!isSingle);
    inset->SetActive(!isSingle);
    activeInputField = isSingle ? inputFieldSingle : inputField;
    inputField->maxCharmsDisplayed = limit;
    inputFieldSingle->maxCharmsDisplayed = limit;
}

void CharmKeyboard::OnFirstRun()
{
    StartRoutine(Open());
    App::EventManager().RegisterListenerForEvent<Events::CharmCategoryClicked>(
        this, [this](const Events::CharmCategoryClicked& event) { JumpToCategory(event.category); });
}

void CharmKeyboard::OnDestroy()
{
    // The exit sound is tied to destruction rather than to a button, so accepting and cancelling
    // share it. It is skipped when the world is no longer playing.
    if (Engine::World::Instance().IsPlaying()) {
        PlaySound(ProfileDialog::ProfileDialogIsOpen() ? AudioEventList::PLAY_CHARMS_EXITKEYBOARD_TOPROFILE
                                                       : AudioEventList::PLAY_CHARMS_EXITKEYBOARD_TOINVENTORY);
    }
}

Engine::Routine CharmKeyboard::Open()
{
    co_await BuildCategoryMap();
    // This replaces whatever BuildCategoryMap stored for the category, so it has to come after it.
    // CreateCategories walks categoryList, so the recent charms appear only if
    // recentlyUsedCategory is in that list too.
    charmCategoryMap[recentlyUsedCategory] = RecentCharms();
    CreateCategories();

    // The new containers get a frame before anything is measured. OnScroll is then called by hand,
    // since earlier calls returned at the initialized check and the first containers would
    // otherwise wait for a scroll.
    co_await Engine::NextFrame();
    scrollArea->SetHorizontalPosition(0);
    CalculateCategoryPositions();
    OnScroll();
    PlaySound(AudioEventList::PLAY_CHARMS_CHARMKEYBOARD_OPEN);
}

Engine::Routine CharmKeyboard::BuildCategoryMap()
{
    int examined = 0;
    for (const CharmCategoryDescription* category : categoryList->categoryList) {
        for (const CharmDescription* charm : category->charms) {
            if (IsOffered(charm)) {
                charmCategoryMap[category].push_back(charm);
            }
            // Counts charms examined, not charms accepted, and carries on across categories. With
            // a limit of 200 and categories of 150 and 100 charms, the pause comes after the 50th
            // charm of the second.
            if (++examined >= maxCharmsToProcessPerFrame) {
                examined = 0;
                co_await Engine::NextFrame();
            }
        }
    }
}

void CharmKeyboard::CreateCategories()
{
    for (const CharmCategoryDescription* category : categoryList->categoryList) {
        // For a category without offered charms, the lookup inserts an empty list. Such a category
        // gets no container, but it keeps a faded tab that can't be pressed, so the bar has the
        // same tabs for every player.
        const Charms& charms = charmCategoryMap[category];
        if (!charms.empty()) {
            categoryContainers.push_back(Instantiate(categoryContainerPrefab, ObjectHandle(categories->Owner())));
            categoryContainers.back()->SetCategoryAndCharms(category, charms);
        }
        const Engine::Handle<CategoryIcon> tab = Instantiate(categoryIconPrefab, categoryIcons);
        tab->SetCategory(category);
        const auto button = tab->Owner().Find<Engine::Button>();
        button->SetInteractable(!charms.empty());
        button->SetNormalColor(charms.empty() ? FADED : Engine::Color());
        categoryIconList.push_back(tab);
    }
    noCharmsText->SetActive(categoryContainers.empty());
}

// Widths of 300 and 200 with a spacing of 20 give left edges 0 and 320 and a total of 520, as the
// spacing after the last container is taken off again. Edges are appended, so this must run once
// only, after all containers exist.
void CharmKeyboard::CalculateCategoryPositions()
{
    float position = 0;
    for (const auto& container : categoryContainers) {
        categoryPositions.push_back(position);
        position += container->categoryWidth() + categories->Spacing();
    }
    totalWidthLocal = position - categories->Spacing();
    visibleWidthLocal = scrollArea->Owner().Size().x;
    padding = visibleWidthLocal * potentiallyVisiblePaddingPercent;
    screenWidth = visibleWidthLocal + 2 * padding;
    initialized = true;
}

void CharmKeyboard::OnScroll()
{
    if (!initialized) {
        return;
    }
    const float hiddenWidth = std::max(0.0f, totalWidthLocal - visibleWidthLocal);
    // The left edge of the padded window, which is wider than the view. With a strip of 3000, a
    // view of 1000 and a padding of 200, half scroll gives 0.5 * 2000 - 200 = 800, and the window
    // reaches from 800 to 2200.
    const float position = scrollArea->HorizontalPosition() * hiddenWidth - padding;
    if (std::abs(lastProcessedScrollPosition - position) < scrollDistanceThreshold) {
        return;
    }
    lastProcessedScrollPosition = position;

    ShowContainersNear(position);
    // Adding the padding back gives the left edge of the real view, so a container that is merely
    // being prepared out of sight can't win the highlight.
    const CharmCategoryDescription* highlighted = CategoryFillingView(position + padding);
    for (const auto& tab : categoryIconList) {
        tab->SetAsActive(tab->GetCategory() == highlighted);
    }
}

void CharmKeyboard::ShowContainersNear(float position)
{
    for (size_t index = 0; index < categoryContainers.size(); ++index) {
        CharmCategoryContainer& container = *categoryContainers[index];
        const float left = categoryPositions[index];
        // Any overlap with the window counts, touching edges included: for a window from 800 to
        // 2200, a container from 600 to 800 is shown and one from 500 to 700 is hidden.
        if (left <= position + screenWidth && left + container.categoryWidth() >= position) {
            container.ShowCharms();
        } else {
            container.HideCharms();
        }
    }
}

const CharmCategoryDescription* CharmKeyboard::CategoryFillingView(float viewLeft) const
{
    const CharmCategoryDescription* best = nullptr;
    float bestWidth = 0;
    for (size_t index = 0; index < categoryContainers.size(); ++index) {
        const float left = categoryPositions[index];
        const float right = left + categoryContainers[index]->categoryWidth();
        // For a view from 1000 to 2000, a container from 700 to 1400 has 400 in view and one from
        // 1420 to 2100 has 580, so the second wins. A container out of view gives zero or less and
        // can't beat the initial 0. On a tie the one further left stays. If none is in view the
        // result is null, and no tab is highlighted.
        const float widthInView = std::min(right, viewLeft + visibleWidthLocal) - std::max(left, viewLeft);
        if (widthInView > bestWidth) {
            bestWidth = widthInView;
            best = categoryContainers[index]->categoryDescription();
        }
    }
    return best;
}

void CharmKeyboard::JumpToCategory(const CharmCategoryDescription* category)
{
    const auto found = std::ranges::find(categoryContainers, category,
                                         [](const auto& container) { return container->categoryDescription(); });
    // Before Open has finished there are no positions to index, and a category without charms has
    // no container to jump to.
    if (!initialized || found == categoryContainers.end()) {
        return;
    }
    const float left = categoryPositions[static_cast<size_t>(found - categoryContainers.begin())];
    const float stripWidth = categories->PreferredWidth() - categories->GetPadding().Total(Engine::AxisX);
    // The minimum of 1 avoids a division by zero when the whole strip fits in the view. Otherwise,
    // with 2000 hidden, a left edge of 1500 scrolls to 0.75, and one of 2500 is clamped to 1, the
    // end of the strip.
    const float hiddenWidth = std::max(stripWidth - visibleWidthLocal, 1.0f);
    LeavingPicture::Of(scrollArea->Owner());
    scrollArea->SetHorizontalPosition(Engine::Clamp01(left / hiddenWidth));
}

void CharmKeyboard::OnSpaceClicked()
{
    activeInputField->OnSpaceClicked();
}

void CharmKeyboard::OnBackspaceClicked()
{
    activeInputField->OnBackspaceClicked();
}

// An empty row is accepted too and passes on an empty list, which CharmTagDisplay records as
// clearing the tag.
void CharmKeyboard::OnCloseClick()
{
    CharmKeys keys;
    for (const CharmDescription* charm : activeInputField->GetDisplayedCharms()) {
        keys.emplace_back(charm ? charm->Name() : CharmDescription::SPACE_ID);
    }
    Profile().AddRecentlyUsedCharms(keys);
    Finish(closedCallback, keys);
}

void CharmKeyboard::OnCancelClick()
{
    Finish(cancelCallback, {});
}

void CharmKeyboard::Finish(const Callback& callback, const CharmKeys& keys)
{
    // At most one callback runs, and only once, even if a button is pressed again while the dialog
    // is leaving. The exchange stands first so that the flag is set even when there is no
    // callback.
    if (!std::exchange(isFinished, true) && callback) {
        callback(keys);
    }
    LeaveInMotion(Owner());
}

} // namespace Tessarine
