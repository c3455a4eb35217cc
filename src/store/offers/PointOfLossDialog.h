#pragma once

#include "board/view/ViewFwd.h"
#include "engine/core/Event.h"
#include "engine/scene/SceneObject.h"

namespace Engine {
class Label;
}

namespace Tessarine {

class BoostDescription;
class IOffer;
class LossDescription;
class OfferDescription;

/// The last step before a loss is final: it sells more moves on the same board.
class PointOfLossDialog : public Engine::Component {
public:
    static void Describe(Engine::Fields<PointOfLossDialog>& fields);

    /// The loss must have both of its offers.
    static Engine::Handle<PointOfLossDialog> CreatePointOfLossDialog(ObjectHandle prefab, LossDescription& loss);

    void OnPurchaseClick();
    void OnPurchaseClickTenMoves();
    void OnCloseClick();

    /// Raised once, with whether an offer was bought; not at all if the level goes first.
    Engine::Event<bool> OnDialogClosed;

private:
    using LabelHandle = Engine::Handle<Engine::Label>;

    void OnFirstRun() override;

    bool IsLostTo(const LossDescription* reason) const;
    void ShowOffer(OfferDescription& offer, Engine::Label& description, Engine::Label& price) const;
    void ShowWhatGivingUpCosts();
    void ShowLossReason();
    void Purchase(OfferDescription& offer);
    void OnOfferAccepted(IOffer* offer);
    void PlayBoughtMoves(IOffer* offer) const;
    static void AddMoves(int moves);
    static void ForceInvokeBoost(BoostDescription& boost, const View::ViewCells& cells);
    void CloseDialog(bool offerAccepted);
    bool MustAskAgain() const;
    void ShowConfirmation();

    LabelHandle lossReasonText;
    LabelHandle purchaseFiveMovesButtonText;
    LabelHandle costFiveMovesText;
    LabelHandle purchaseTenMovesButtonText;
    LabelHandle costTenMovesText;
    ObjectHandle buttonWithHeart;
    ObjectHandle buttonNoHeart;
    ObjectHandle lossTitleText;
    ObjectHandle butterflyLossTitleText;
    ObjectHandle butterFliesEscapedGraphic;
    ObjectHandle objectiveWidget;
    std::string butterflyPoLOfferLocKey;
    /// The second question, for campaigns that a loss resets. A template may do without.
    ObjectHandle eventLossAreYouSureInset;
    ObjectHandle eventLossAreYouSureTitle;

    LossDescription* lossDescription = nullptr;
    bool blockFutureClicks = false;
    bool isClosed = false;
};

} // namespace Tessarine
