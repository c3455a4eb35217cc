#include "standins/phone/SystemStrings.h"

#include <map>

namespace StandIns {

std::string SystemString(std::string_view id)
{
    static const std::map<std::string_view, std::string_view> texts = {
        {"content_damaged_title", "Files missing"},
        {"content_damaged_text",
         "Some game files cannot be read. Please install the game again. Your progress is safe."},
        {"content_damaged_btn_text", "Quit"},
        {"obb_scene_game_start_title", "Getting ready"},
        {"obb_scene_game_start_text", "The vales are being unpacked. This only happens once."},
        {"obb_scene_no_ext_storage_title", "No storage"},
        {"obb_scene_no_ext_storage_text", "The game needs storage that it can write to. Check it and start again."},
        {"obb_scene_downloading_failed_title", "Download failed"},
        {"obb_scene_downloading_failed_body", "The game's files could not be fetched. Please check your connection."},
        {"obb_scene_try_again_btn_text", "Try again"},
        {"upgrade_required_text", "A newer version of Tessarine Vales is needed. Please update the game."},
        {"no_settings_app_text", "Please change this in your system's settings."},
    };
    const auto found = texts.find(id);
    return found == texts.end() ? "" : std::string(found->second);
}

} // namespace StandIns
