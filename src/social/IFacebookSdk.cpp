/*
 * Keeps the one SDK in use as a plain pointer, which Install replaces without owning it; the
 * caller must keep it alive.
 */
#include "social/IFacebookSdk.h"

#include <stdexcept>

namespace Tessarine {
namespace {

constinit IFacebookSdk* installed = nullptr;

} // namespace

IFacebookSdk& IFacebookSdk::Get()
{
    if (!installed) {
        throw std::logic_error("the social network's SDK is not installed");
    }
    return *installed;
}

void IFacebookSdk::Install(IFacebookSdk* sdk)
{
    installed = sdk;
}

} // namespace Tessarine
