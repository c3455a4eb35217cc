#pragma once

#include "tutorial/scripts/DialogSequenceController.h"

namespace Tessarine {

/// Holds the restored Tessarine up while the story's last remarks are made. It leaves in a movement after them.
class EndingScript : public DialogSequenceController {
public:
    static void Describe(Engine::Fields<EndingScript>& fields);

private:
    void OnFirstRun() override;
    void OnOutroComplete() { Destroy(Owner()); }
};

} // namespace Tessarine
