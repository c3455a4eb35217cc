#pragma once

#include <functional>

#include "engine/scene/SceneObject.h"
#include "store/purchase/IMTX.h"

namespace Engine {
class Animator;
class Label;
} // namespace Engine

namespace Tessarine {

class DialogSequence;

/// Tells how a purchase has ended: what was granted, or what went wrong and whether to try again.
class StoreConfirmationDialog : public Engine::Component {
public:
    enum class Type {
        Success,
        /// Only between the start of a new attempt and the dialog's end.
        Retry,
        FailedWithNoNetwork,
        FailedWithNoTarquelService,
        FailedWithInternalError,
        FailedWithGeneralError,
        FailedWithUserCancellation = 7,
        FailedWithInAppPurchaseNotAllowed,
        FailedWithNoGoogleAccount,
        FailedWithAlreadyClaimed,
        FailedWithInsufficientCoins,
        PurchaseDeferred,
    };

    /// What the opener should do next.
    enum class Result { DismissStore, DoNothing, DismissConfirmation, Retry, ShowCoinsTab };
    using OnDialogResultDelegate = std::function<void(Result)>;

    static constexpr const char* DESCRIPTION_FAILED_NO_NETWORK = "StoreConfirmationDialogFailNoNetwork";
    static constexpr const char* DESCRIPTION_FAILED_NO_TARQUEL = "StoreConfirmationDialogFailNoTarquel";

    static void Describe(Engine::Fields<StoreConfirmationDialog>& fields);

    /// `retryCallbacks` hear of the new attempt, if the player asks for one. False without a template.
    static ObjectHandle Create(ObjectHandle prefab, Type type, OnDialogResultDelegate onDialogResult = {},
                               IOffer* offer = nullptr, PurchaseCallbacks retryCallbacks = {});

    /// The dialog for a purchase from the store that was rejected with this code.
    static Type TypeForErrorCode(int code);

    void OnContinueButtonClicked();
    void OnCloseButtonClicked() { OnContinueButtonClicked(); }
    void OnRetryButtonClicked();
    void OnSettingsButtonClicked();

private:
    void OnFirstRun() override { SetupDialog(); }

    void SetupDialog();
    void ShowGrantedItems();
    Engine::Routine PlayPurchaseEffect();
    void Finish();
    void Leave(Result result);

    ObjectHandle CloseButton;
    ObjectHandle ContinueButton;
    ObjectHandle RetryButton;
    ObjectHandle SettingsButton;
    Engine::Handle<Engine::Label> Title;
    Engine::Handle<Engine::Label> DescriptionSuccess;
    Engine::Handle<Engine::Label> DescriptionFail;
    ObjectHandle StoreConfirmationCellPrefab;
    Engine::Handle<Engine::Animator> PurchaseEffectAnimator;
    float animationHoldMinimum = 0;
    ObjectHandle cellsTransform;

    Type type = Type::Success;
    IOffer* offer = nullptr;
    PurchaseCallbacks retryCallbacks;
    OnDialogResultDelegate onDialogResult;
    /// Introduces a timed item that the player gets for the first time.
    DialogSequence* dialogSequence = nullptr;
    bool animationInProgress = false;
    bool hasLeft = false;
};

} // namespace Tessarine
