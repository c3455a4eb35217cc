#pragma once

#include "engine/ui/Image.h"
#include "engine/ui/Label.h"

namespace Engine {
class GridLayout;
}

namespace Tessarine {

/// One place on a stamp card.
class StampProgressCell : public Engine::Component {
public:
    static void Describe(Engine::Fields<StampProgressCell>& fields);

    void SetLockView(bool isUnlocked);

    /// Marks it as the next to earn.
    void ShowNewText(bool show);

    /// Stamps it, with a bounce and a sound.
    void PlayUnlocked();

private:
    /// The parents of these two images are what is switched.
    Engine::Handle<Engine::Image> unlockedImage;
    Engine::Handle<Engine::Image> progressBarImage;
    Engine::Handle<Engine::Label> newText;
};

/// A row of stamps that leads to a prize. A subclass for each feature supplies the numbers.
class StampProgressWidget : public Engine::Component {
public:
    static void Describe(Engine::Fields<StampProgressWidget>& fields);

    /// Whether this day's stamp is on the card, so that none is marked as the next.
    virtual bool HasAlreadyEarnedStamp() const { return false; }
    virtual int GetUnlockedCount() const { return 0; }
    virtual int GetStampsRequired() const { return DEFAULT_STAMPS; }
    virtual bool IsFull() const { return GetUnlockedCount() >= GetStampsRequired(); }

    /// Animates the first empty cell. The count is up to the caller.
    virtual void UnlockNextStamp();

    void Rebuild();
    void Refresh();

    /// False outside the card.
    Engine::Handle<StampProgressCell> GetCellFromIndex(int index) const;

    /// Takes the stamps that count now off the card, last first.
    void ClearAllStampsVisually();

private:
    static constexpr int DEFAULT_STAMPS = 6;

    void OnFirstRun() override { Rebuild(); }

    Engine::Routine RemoveStamps(int count);

    Engine::Handle<Engine::GridLayout> gridLayoutGroup;
    Engine::Handle<StampProgressCell> cellPrefab;
    std::vector<Engine::Handle<StampProgressCell>> cells;
};

} // namespace Tessarine
