/*
 * Shared helpers for moving points between coordinate spaces, measuring labels, comparing versions
 * and handling dates. Board points reach the HUD by way of screen space: the main camera projects
 * them, then the camera tagged UICamera takes them back into its own world. Nothing is cached, so
 * each conversion uses the cameras as they are at that moment.
 */
#include "app/util/TzvUtil.h"

#include "engine/render/Camera.h"
#include "engine/scene/SceneObject.h"
#include "engine/ui/Label.h"
#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

namespace Tessarine {
namespace {

// Gives a value only if both of the first two parts are integers. Later parts are ignored, so
// "2.3.1" reads as 2 and 3, while "2" gives nothing.
std::optional<std::pair<int, int>> MajorAndMinor(std::string_view version)
{
    const std::vector<std::string> parts = Engine::Text::Split(version, '.');
    if (parts.size() < 2) {
        return std::nullopt;
    }
    const std::optional<int> major = Engine::Numbers::ParseInt(parts[0]);
    const std::optional<int> minor = Engine::Numbers::ParseInt(parts[1]);
    return major && minor ? std::optional(std::pair(*major, *minor)) : std::nullopt;
}

} // namespace

Engine::Vec3 TzvUtil::BoardToScreenSpace(Engine::Vec3 point)
{
    return Engine::Camera::Main()->WorldToScreen(point);
}

Engine::Vec3 TzvUtil::ScreenToHUDSpace(Engine::Vec3 point)
{
    // The camera is looked up by tag and used at once, so it has to exist when this is called.
    return Engine::Camera::WithTag("UICamera")->ScreenToWorld(point);
}

Engine::Vec3 TzvUtil::BoardToHUDSpace(Engine::Vec3 point)
{
    return ScreenToHUDSpace(BoardToScreenSpace(point));
}

bool TzvUtil::DoesTextFit(Engine::Label& label)
{
    // A plain label is measured across unless it wraps; a rich one, the other way round.
    const bool measuresWidth = label.Wraps() == label.IsRich();
    // The rectangle is that of the label's own object. Text that fills it exactly still fits.
    const Engine::Vec2 room = label.Owner().Size();
    return measuresWidth ? label.PreferredWidth() <= room.x : label.PreferredHeight() <= room.y;
}

int TzvUtil::CompareVersionStrings(std::string_view versionA, std::string_view versionB)
{
    const auto a = MajorAndMinor(versionA);
    const auto b = MajorAndMinor(versionB);
    if (!a || !b || *a == *b) {
        return 0;
    }
    // Pairs compare as numbers, major first: "1.10" is above "1.9" and gives 1, where comparing
    // the text would give the opposite. "2.3.1" and "2.3.9" have already returned 0.
    return *a < *b ? -1 : 1;
}

std::string TzvUtil::chomp(std::string_view text)
{
    return Engine::Text::TrimEnd(text, "\r\n");
}

Engine::DateTime TzvUtil::TryParseStringAsDateTime(std::string_view stringDate, Engine::DateTime defaultValue)
{
    return Engine::DateTime::Parse(stringDate).value_or(defaultValue);
}

Engine::DateTime TzvUtil::GetDayMonthYear(Engine::DateTime date, Engine::DateTimeKind kind)
{
    // The time of day is dropped first, then the date gets the requested kind.
    return date.Date().WithKind(kind);
}

} // namespace Tessarine
