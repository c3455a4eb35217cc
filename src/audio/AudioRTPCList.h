/*
 * Names the game parameters and the charms' auxiliary buses, and works out their sound ids from
 * those names. A parameter is an object that carries both its id and its name, while a bus is a
 * bare id. Both are compile-time constants, so there is nothing to set up before use and nothing
 * that changes at run time. The values of the parameters are not kept here: callers such as
 * MixManager and AudioQualityManager pass one of these objects together with a number.
 */
#pragma once

#include "engine/sound/SoundId.h"

namespace Kestro::Audio {

/// A game parameter: a number that the game sets and the sounds follow.
class AudioRTPC {
public:
    // Only a view of the name is kept, so its text must outlive the object. String literals, as
    // used below, last for the whole run.
    constexpr explicit AudioRTPC(std::string_view name) : id(Engine::SoundIdOf(name)), name(name) {}

    constexpr Engine::SoundId ID() const { return id; }
    constexpr std::string_view Name() const { return name; }

private:
    // Initialised before `name`, in the order of declaration. That is harmless, because `name` in
    // the constructor's initialisers means the parameter and not the member.
    Engine::SoundId id;
    std::string_view name;
};

/// Every game parameter.
struct AudioRTPCList {
    // In each entry the id comes from the quoted text, not from the member's name. A slip in the
    // text still compiles but gives the id of another name, so change both together.
    static constexpr AudioRTPC ANIMATIC_MOMENTS{"ANIMATIC_MOMENTS"};
    static constexpr AudioRTPC BOOST_RAINDEER_BLUEGEMCOUNT{"BOOST_RAINDEER_BLUEGEMCOUNT"};
    static constexpr AudioRTPC CASCADECOUNT{"CASCADECOUNT"};
    static constexpr AudioRTPC CHARMS_ANIMATIONLOOP_COUNTER{"CHARMS_ANIMATIONLOOP_COUNTER"};
    static constexpr AudioRTPC CHARMS_INVENTORYDIALOGBOX_DISTANCETOCENTER{"CHARMS_INVENTORYDIALOGBOX_DISTANCETOCENTER"};
    static constexpr AudioRTPC CHARMS_SAGAMAP_NODEDISTANCETOCENTER{"CHARMS_SAGAMAP_NODEDISTANCETOCENTER"};
    static constexpr AudioRTPC CONSTELLATIONSMENU_DRAG_VELOCITY{"CONSTELLATIONSMENU_DRAG_VELOCITY"};
    static constexpr AudioRTPC CONSTELLATIONSMENU_DRAGDIRECTION_UPDOWN{"CONSTELLATIONSMENU_DRAGDIRECTION_UPDOWN"};
    static constexpr AudioRTPC CONSTELLATIONZOOM_DIRECTIONX{"CONSTELLATIONZOOM_DIRECTIONX"};
    static constexpr AudioRTPC CONSTELLATIONZOOM_DIRECTIONY{"CONSTELLATIONZOOM_DIRECTIONY"};
    static constexpr AudioRTPC CONSTELLATIONZOOM_PERCENTCOMPLETE{"CONSTELLATIONZOOM_PERCENTCOMPLETE"};
    static constexpr AudioRTPC CRAFTING_UNLOCKCOUNTDOWN{"CRAFTING_UNLOCKCOUNTDOWN"};
    static constexpr AudioRTPC CRAFTINGMENU_DRAG_VELOCITY{"CRAFTINGMENU_DRAG_VELOCITY"};
    static constexpr AudioRTPC CRAFTINGMENU_DRAGDIRECTION_UPDOWN{"CRAFTINGMENU_DRAGDIRECTION_UPDOWN"};
    static constexpr AudioRTPC CRAFTINGOPEN{"CRAFTINGOPEN"};
    static constexpr AudioRTPC CRAFTINGPERCENTCOMPLETE{"CRAFTINGPERCENTCOMPLETE"};
    static constexpr AudioRTPC CRAFTINGSTORM{"CRAFTINGSTORM"};
    static constexpr AudioRTPC CRAFTINGTIMEREMAINING{"CRAFTINGTIMEREMAINING"};
    // AudioQualityManager sends this as the device's class times 50.
    static constexpr AudioRTPC DEVICEQUALITYSETTING{"DEVICEQUALITYSETTING"};
    static constexpr AudioRTPC GEMDROPAVGPOSITION{"GEMDROPAVGPOSITION"};
    static constexpr AudioRTPC GEMDROPCOUNT{"GEMDROPCOUNT"};
    static constexpr AudioRTPC GENERICCOUNTER{"GENERICCOUNTER"};
    static constexpr AudioRTPC LASTHURRAH_MOVESLEFT_TALLY_COUNT{"LASTHURRAH_MOVESLEFT_TALLY_COUNT"};
    static constexpr AudioRTPC MUSICBUSMETER{"MUSICBUSMETER"};
    static constexpr AudioRTPC OBJECTIVES_MOVES_RATIO{"OBJECTIVES_MOVES_RATIO"};
    static constexpr AudioRTPC OBJECTPAN{"OBJECTPAN"};
    static constexpr AudioRTPC OBJECTSPEED{"OBJECTSPEED"};
    // MixManager sends the three option volumes whenever one is set, on its scale from 0 to 100,
    // where 0 counts as off.
    static constexpr AudioRTPC OPTIONS_MUSIC_VOLUME{"OPTIONS_MUSIC_VOLUME"};
    static constexpr AudioRTPC OPTIONS_SFX_VOLUME{"OPTIONS_SFX_VOLUME"};
    // Unlike the other two volumes, this one is not sent by MixManager's sync with the profile,
    // only by SetVoiceVolume.
    static constexpr AudioRTPC OPTIONS_VOICE_VOLUME{"OPTIONS_VOICE_VOLUME"};
    static constexpr AudioRTPC PERCENTMOVESCOMPLETE{"PERCENTMOVESCOMPLETE"};
    static constexpr AudioRTPC PERCENTOBJECTIVESCOMPLETE{"PERCENTOBJECTIVESCOMPLETE"};
    static constexpr AudioRTPC REMAINING_MOVES{"REMAINING_MOVES"};
    static constexpr AudioRTPC SCORE{"SCORE"};
    static constexpr AudioRTPC STINGER_DUCKVOLUME_PARAMETER{"STINGER_DUCKVOLUME_PARAMETER"};
    static constexpr AudioRTPC VOLUMEOVERTIME_GEMHINT{"VOLUMEOVERTIME_GEMHINT"};
    static constexpr AudioRTPC VOLUMEOVERTIME_MOUSTACHES{"VOLUMEOVERTIME_MOUSTACHES"};
};

/// The auxiliary buses that a charm can be routed to, one for each place where charms show.
struct AudioCharmsAuxSends {
    // These have no AudioRTPC around them, so the name cannot be read back from the constant. As
    // above, the quoted text decides the id.
    static constexpr Engine::SoundId CHARMS_AUX_INVENTORY = Engine::SoundIdOf("CHARMS_AUX_INVENTORY");
    static constexpr Engine::SoundId CHARMS_AUX_KEYBOARDSELECT = Engine::SoundIdOf("CHARMS_AUX_KEYBOARDSELECT");
    static constexpr Engine::SoundId CHARMS_AUX_MAP = Engine::SoundIdOf("CHARMS_AUX_MAP");
    static constexpr Engine::SoundId CHARMS_AUX_MESSAGES = Engine::SoundIdOf("CHARMS_AUX_MESSAGES");
    static constexpr Engine::SoundId CHARMS_AUX_PRIZEREWARD = Engine::SoundIdOf("CHARMS_AUX_PRIZEREWARD");
    static constexpr Engine::SoundId CHARMS_AUX_PROFILE = Engine::SoundIdOf("CHARMS_AUX_PROFILE");
    static constexpr Engine::SoundId CHARMS_AUX_QOTD = Engine::SoundIdOf("CHARMS_AUX_QOTD");
    static constexpr Engine::SoundId CHARMS_AUX_GIFTMESSAGEDIALOG = Engine::SoundIdOf("CHARMS_AUX_GIFTMESSAGEDIALOG");
};

} // namespace Kestro::Audio
