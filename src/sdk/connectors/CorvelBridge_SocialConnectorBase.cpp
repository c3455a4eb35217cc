/*
 * Turns the library's state number into a State and relays it to the callback behind the token.
 */
#include "sdk/connectors/CorvelBridge_SocialConnectorBase.h"

#include "sdk/frame/CorvelBridge_CallbackHelper.h"

namespace Tessarine {

void CorvelBridge_SocialConnectorBase::OnStateChanged(int32_t state, void* token)
{
    Sdk::Callbacks::Relay<StateChangedCallback>(token, State{state});
}

} // namespace Tessarine
