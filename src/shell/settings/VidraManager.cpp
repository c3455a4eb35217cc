/*
 * Builds the address of the help page and opens it through the platform object. OpenHelp collects
 * facts about the player, the device and past purchases as JSON, which Encrypt turns into a token
 * for the query. Country, language, build type and screen size settle the other parts of the
 * address. The base address, the pass phrase and the salt come from the settings.
 */
#include "shell/settings/VidraManager.h"

#include "app/App.h"
#include "app/AppEnvironment.h"
#include "app/debug/Logger.h"
#include "app/localization/ILocalizer.h"
#include "app/platform/IPlugIns.h"
#include "app/platform/os/TessarineLumensOrreryPlatform.h"
#include "content/levels/CampaignList.h"
#include "content/levels/LevelDescription.h"
#include "content/maps/Currencies.h"
#include "engine/core/Json.h"
#include "engine/crypto/Crypto.h"
#include "engine/io/Settings.h"
#include "engine/platform/Device.h"
#include "engine/platform/Screen.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"
#include "profile/IMetagame.h"
#include "profile/IPlayerInventory.h"
#include "profile/IPlayerProfile.h"
#include "profile/LocalRecords.h"
#include "profile/save/GamePersistableManager.h"
#include "profile/save/ID.h"
#include "shell/platform/StaticOrreryPlatform.h"
#include "social/SocialFactory.h"
#include "telemetry/WendermoorObject.h"

namespace Tessarine {
namespace {

namespace Crypto = Engine::Crypto;
namespace Text = Engine::Text;
using Engine::Settings;

constexpr const char* tpgid = "tessarine-lumens";
constexpr const char* franchiseURL = "kestro";
constexpr const char* productURL = "tessarine-lumens";

// Whoever decrypts the token must derive the same key, so a different count makes it unreadable to
// them.
constexpr int KEY_ITERATIONS = 20;
// DES takes a key of 8 bytes and works on blocks of 8, so the 16 bytes of an MD5 digest split
// exactly into key and initial vector.
constexpr size_t DES_BLOCK_BYTES = 8;
constexpr float SMALLEST_TABLET_INCHES = 6;
constexpr int SMALLEST_TABLET_PIXELS = 1024;
// A density below this counts as not reported, which also keeps IsTablet from dividing by zero.
constexpr float UNREPORTED_DPI = 0.001f;

/// Empty for an index that the campaign does not have.
std::string LevelNameAt(const CampaignList& campaign, int index)
{
    const LevelDescription* level = campaign.LevelDescriptionFromIndex(index);
    return level ? level->Name() : "";
}

/// What is stored counts from 1.
int LastPlayedIndex()
{
    const std::string stored = App::PlugIns().GetValueFromRegistry("LastPlayedLevel", "0", true);
    // Turns the stored count into an index from 0: "7" gives 6. The default "0", a negative number
    // and text that isn't a number all give 0, the first level.
    return std::max(1, Engine::Numbers::ParseInt(stored).value_or(1)) - 1;
}

void AddPurchaseHistory(Engine::Json& token)
{
    WendermoorObject& reporter = WendermoorObject::Instance();
    token["lifetimePurchaseCount"] = std::to_string(reporter.GetTrackedData().NumOfPurchases);
    token["lifetimePurchases"] = Text::Format("{0}", reporter.GetTrackedData().TotalPurchases);
    token["lifetimeSpend"] = std::to_string(reporter.GetTrackedData().TotalSpend);
    token["daysSinceInstall"] = std::to_string(reporter.DaysSinceInstall());
    token["daysSinceLastPurchase"] = std::to_string(reporter.DaysSinceLastPurchase());
    token["daysSinceLastSpend"] = std::to_string(reporter.DaysSinceLastSpend());
}

Engine::Json PlayerContext()
{
    const Meta::IMetagame& metagame = Metagame();
    const int coins = Inventory().QuantityInInventory(Currencies::Gold());
    Engine::Json token;
    token["customerID"] = Persistence::GamePersistableManager::PlayerID().StringValue();
    token["connectToFacebook"] = Text::FromBool(SocialFactory::Facebook().IsAuthenticated());
    // Keeps the language part of the locale: "pt-BR" gives "pt".
    token["language"] = App::Localizer().CurrentLocale().substr(0, 2);
    token["deviceName"] = App::PlugIns().GetDeviceName();
    token["deviceModel"] = Engine::Device::Instance().model;
    token["deviceOSVersion"] = Engine::Device::Instance().operatingSystem;
    token["clientVersion"] = App::PlugIns().GetVersionString();
    // The last level played is looked up in the active campaign, but the highest one completed in
    // the main campaign, so the two names may belong to different campaigns.
    token["lastPlayedLevel"] = LevelNameAt(*metagame.ActiveCampaign(), LastPlayedIndex());
    token["level"] = LevelNameAt(*metagame.MainCampaign(), metagame.GetHighestLevelCompleted(metagame.MainCampaign()));
    token["currentCoins"] = Text::Format("{0:N0}", coins);
    AddPurchaseHistory(token);
    token["userAgent"] = App::PlugIns().GetUserAgentString();
    return token;
}

} // namespace

void VidraManager::OpenHelp()
{
    Logger::SetFormat("Vidra", Logger::FormatStyle::Fuchsia);
    auto& platform = OrreryPlatform::StaticOrreryPlatform::Get();
    // The country wins over the language for Brazil alone: "BR" in any case gives "br". Elsewhere
    // the language code is used, so a phone set to Portuguese in Portugal doesn't get the
    // Brazilian page.
    const std::string region =
        Text::EqualsIgnoreCase(platform.GetCountryCode(), "br") ? "br" : platform.GetLanguageCode();
    // Escaping comes last, because Base64 text may hold "+", "/" and "=", which could be misread
    // in a query.
    const std::string token =
        Text::UrlEscape(Encrypt(Engine::ToText(PlayerContext()), Settings::Get("help.tokenSecret")));
    platform.OpenURL(Text::Format("{0}/{1}/{2}/{3}/5?platform={4}&tpgid={5}&tptk={6}", GetBaseURL(), region,
                                  franchiseURL, productURL, GetPlatformString(), tpgid, token),
                     false);
}

std::string VidraManager::GetBaseURL()
{
    return Settings::Get(AppEnvironment::IsReleaseBuild() ? "help.baseUrlRelease" : "help.baseUrlStaging");
}

std::string VidraManager::GetPlatformString()
{
    return IsTablet() ? "android-tablet" : "android-phone";
}

bool VidraManager::IsTablet()
{
    const Engine::Screen& screen = Engine::Screen::Instance();
    // Without a density, only the longer side in pixels can decide: 1280 by 720 counts as a
    // tablet, 960 by 540 as a phone.
    if (screen.Dpi() < UNREPORTED_DPI) {
        return std::max(screen.Width(), screen.Height()) >= SMALLEST_TABLET_PIXELS;
    }
    // The diagonal in pixels over the density gives inches. At 320 dpi, 1920 by 1200 is about 7.1
    // inches, a tablet, and 1280 by 720 about 4.6, a phone.
    return std::hypot(screen.Width(), screen.Height()) / screen.Dpi() >= SMALLEST_TABLET_INCHES;
}

std::string VidraManager::Encrypt(std::string_view json, std::string_view passPhrase)
{
    // The salt is stored as hex text but joined as raw bytes; text that can't be read as hex adds
    // nothing.
    std::string digest = std::string(passPhrase) + Crypto::FromHex(Settings::Get("help.tokenSalt")).value_or("");
    for (int iteration = 0; iteration < KEY_ITERATIONS; ++iteration) {
        // The first round hashes the pass phrase with the salt, and each of the other 19 hashes
        // the digest before it. The split below relies on raw digests of 16 bytes, not hex text.
        digest = Crypto::Hash(Crypto::Digest::Md5, digest);
    }
    const std::string key = digest.substr(0, DES_BLOCK_BYTES);
    const std::string iv = digest.substr(DES_BLOCK_BYTES);
    // The cipher's output is arbitrary bytes, so it becomes Base64 before it is handled as text.
    return Crypto::ToBase64(Crypto::Encrypt(Crypto::Cipher::DesCbc, key, iv, json));
}

} // namespace Tessarine
