/*
 * Keeps three small values in the engine's preferences, each under its own key. The setters call
 * Preferences::Save themselves, so callers need no further step.
 */
#include "profile/save/LocalPlayerSettings.h"

#include "engine/io/Preferences.h"

namespace Tessarine {

using Engine::Preferences;

namespace {
// These keys find values stored by earlier runs; after a rename, the old value would no longer be
// found.
constexpr std::string_view KEY_REDEEMED_FROM_HURRY = "UsedHurry";
constexpr std::string_view KEY_LAST_USED_MOVES_COUNT = "UsedMoves";
constexpr std::string_view KEY_TEST_USER_TAG = "TestUserTag";
} // namespace

void LocalPlayerSettings::SetRedeemedFromHurry(bool redeemed)
{
    Preferences::SetInt(KEY_REDEEMED_FROM_HURRY, redeemed ? 1 : 0);
    Preferences::Save();
}

bool LocalPlayerSettings::GetRedeemedFromHurry()
{
    // Anything but a stored 1 reads as false.
    return Preferences::GetInt(KEY_REDEEMED_FROM_HURRY) == 1;
}

void LocalPlayerSettings::SetLastUsedMoveCount(int count)
{
    Preferences::SetInt(KEY_LAST_USED_MOVES_COUNT, count);
    Preferences::Save();
}

void LocalPlayerSettings::SetTestUserTag(const std::string& tag)
{
    Preferences::SetString(KEY_TEST_USER_TAG, tag);
    Preferences::Save();
}

std::string LocalPlayerSettings::GetTestUserTag()
{
    return Preferences::GetString(KEY_TEST_USER_TAG);
}

} // namespace Tessarine
