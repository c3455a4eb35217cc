#pragma once

#include "engine/scene/Component.h"

#include <string>
#include <vector>

namespace Engine {
class Label;
}

namespace Tessarine {

class MetagameDescription;

/// Shows one of the loading tips. Before the application is initialised there are none, and the label is left alone.
/// No load is made longer for its tip: each tip stays for several loads, which together give the time to read it.
class TipsController : public Engine::Component {
public:
    static void Describe(Engine::Fields<TipsController>& fields);

    void LoadTips();
    void RandomTip();
    /// Keeps the tip of the last load, or shows the next one.
    void OnLoadBegin();
    void NextTip() { ChangeTip(1); }
    void PreviousTip() { ChangeTip(-1); }
    void ChangeTip(int indexOffset);

protected:
    void OnFirstRun() override;

private:
    Engine::Handle<Engine::Label> loadingTipText;
    int tipIndex = 0;
    int loadCount = 0;
    std::vector<std::string> tips;
    const MetagameDescription* metagameDescription = nullptr;
};

} // namespace Tessarine
