/*
 * Builds the yes/no dialog and wraps the caller's handler so that the first answer dismisses the
 * dialog and later ones are ignored.
 */
#include "services/ads/video/VideoConfirmation.h"

#include "app/localization/LocalText.h"
#include "engine/scene/Template.h"
#include "ui/dialogs/DialogManager.h"
#include "ui/dialogs/LeavingPicture.h"

namespace Tessarine {

using ObjectHandle = Engine::Handle<Engine::SceneObject>;

ObjectHandle ShowVideoConfirmation(std::string text, std::function<void(GenericYesNoDialog::DialogResult)> handler)
{
    // The handler has to exist before Create returns the dialog that it dismisses, so the two
    // share this handle, which is filled in afterwards.
    const auto unanswered = std::make_shared<ObjectHandle>();
    const auto answerOnce = [unanswered, handler = std::move(handler)](GenericYesNoDialog::DialogResult result) {
        // The handle is emptied before the handler runs, so a second answer finds null, even one
        // given from inside the handler.
        if (const ObjectHandle dialog = std::exchange(*unanswered, nullptr)) {
            LeaveInMotion(dialog);
            handler(result);
        }
    };
    GenericYesNoDialog::Content content{
        .mode = GenericYesNoDialog::DialogMode::YesNoWithoutTitle,
        .description = std::move(text),
        .buttonText = Localized("VideoAdConfirmationYesButton"),
        .secondButtonText = Localized("VideoAdConfirmationNoButton"),
        .showCloseButton = true,
        .handler = answerOnce,
        .objectName = "VideoAdConfimationDialog",
    };
    const ObjectHandle prefab = Engine::LoadTemplate("VideoAdConfimationDialog");
    *unanswered = GenericYesNoDialog::Create(prefab, std::move(content), DialogManager::Instance()->ErrorAnchor());
    return *unanswered;
}

} // namespace Tessarine
