/*
 * Publishes chosen slots of other maps under a second, prefixed name in the accessor table. A
 * Forward registers itself with the type of ReferencedItems, so a search in that map finds it, and
 * asks the original slot for the item. The class has no list or instance of its own: loading and
 * caching stay with the other map. A slot without a line here can't be reached through this map.
 */
#pragma once

#include "content/descriptors/Descriptors.h"
#include "content/maps/SpawnPaletteSequences.h"

namespace Tessarine {

/// Second names for selected items of other maps, by which server data can refer to them.
class ReferencedItems {
public:
    /// An accessor that forwards to one of another map.
    template <class Map>
    class Forward final : public ContentAccessor {
    public:
        // Reads slot.Key at once, so the slot must be constructed first. For the palette sequences
        // the include above ensures it: their inline statics are defined earlier wherever these
        // are.
        Forward(std::string_view prefix, const typename Map::Slot& slot)
            : ContentAccessor(typeid(ReferencedItems), prefix, slot.Key), slot(slot)
        {
        }

        // Holds no item pointer itself; the first call binds the original slot, and both names
        // then give the same item.
        auto* operator()() const { return slot(); }
        IContentItem* Item() const override { return slot(); }

    private:
        const typename Map::Slot& slot;
    };

private:
    using Sequences = SpawnPaletteSequences;

    // The accessor's constructor stores its own address in the table, and the type can't be
    // copied. Returning a braced list builds the object directly in the static that receives it,
    // so the stored address stays right.
    static Forward<Sequences> To(const Sequences::Slot& slot) { return {"SpawnPaletteSequences_", slot}; }
    // The final d belongs to the prefix: a slot with the key "X" is registered as
    // "Descriptors_dX".
    static Forward<Descriptors> To(const Descriptors::Slot& slot) { return {"Descriptors_d", slot}; }

public:
    // The name in the table comes from prefix and key, giving
    // "SpawnPaletteSequences_FiveGemOnlySequence"; the variable's own name isn't read.
    static inline const auto SpawnPaletteSequences_FiveGemOnlySequence = To(Sequences::FiveGemOnlySequence);
    static inline const auto SpawnPaletteSequences_SixGemOnlySequence = To(Sequences::SixGemOnlySequence);
    static inline const auto SpawnPaletteSequences_FiveToSevenIn25Sequence_easy =
        To(Sequences::FiveToSevenIn25Sequence_easy);
    static inline const auto SpawnPaletteSequences_FiveToSixIn20Sequence = To(Sequences::FiveToSixIn20Sequence);
    static inline const auto SpawnPaletteSequences_SixToSevenIn20Sequence = To(Sequences::SixToSevenIn20Sequence);
    static inline const auto SpawnPaletteSequences_FiveToSixIn10Sequence = To(Sequences::FiveToSixIn10Sequence);
    static inline const auto SpawnPaletteSequences_FiveButterfliesSequenceHeavy =
        To(Sequences::FiveButterfliesSequenceHeavy);
    static inline const auto SpawnPaletteSequences_HeavyButterflySequence = To(Sequences::HeavyButterflySequence);
    static inline const auto SpawnPaletteSequences_FiveToSevenIn25Sequence_hard =
        To(Sequences::FiveToSevenIn25Sequence_hard);
    static inline const auto SpawnPaletteSequences_DefaultButterflySequence = To(Sequences::DefaultButterflySequence);
    static inline const auto SpawnPaletteSequences_FiveToSevenIn10Sequence = To(Sequences::FiveToSevenIn10Sequence);
    static inline const auto SpawnPaletteSequences_SevenButterfliesSequence = To(Sequences::SevenButterfliesSequence);
    static inline const auto SpawnPaletteSequences_FiveToSixIn15Sequence = To(Sequences::FiveToSixIn15Sequence);
    static inline const auto SpawnPaletteSequences_SixToSevenIn15Sequence = To(Sequences::SixToSevenIn15Sequence);
    static inline const auto SpawnPaletteSequences_SixToSevenIn10Sequence = To(Sequences::SixToSevenIn10Sequence);
    static inline const auto SpawnPaletteSequences_FiveToSevenIn20Sequence = To(Sequences::FiveToSevenIn20Sequence);
    static inline const auto SpawnPaletteSequences_SevenGemOnlySequence = To(Sequences::SevenGemOnlySequence);
    static inline const auto SpawnPaletteSequences_FourToFiveIn10Sequence = To(Sequences::FourToFiveIn10Sequence);
    static inline const auto SpawnPaletteSequences_FourToFiveIn3Sequence = To(Sequences::FourToFiveIn3Sequence);
    static inline const auto SpawnPaletteSequences_FiveButterfliesSequence = To(Sequences::FiveButterfliesSequence);
    static inline const auto SpawnPaletteSequences_FiveToSixIn5Sequence = To(Sequences::FiveToSixIn5Sequence);
    static inline const auto SpawnPaletteSequences_FourGemOnlySequence = To(Sequences::FourGemOnlySequence);
    static inline const auto SpawnPaletteSequences_ThreeGemOnlySequence = To(Sequences::ThreeGemOnlySequence);
    static inline const auto SpawnPaletteSequences_FourToFiveIn20Sequence = To(Sequences::FourToFiveIn20Sequence);
    static inline const auto SpawnPaletteSequences_FourToSixIn20Sequence = To(Sequences::FourToSixIn20Sequence);
    static inline const auto Descriptors_dStarGem = To(Descriptors::dStarGem);
    static inline const auto Descriptors_dFlameGem = To(Descriptors::dFlameGem);
};

} // namespace Tessarine
