/*
 * Offers the well-known descriptors to code under two parallel families of names: `dBlue()` gives
 * the descriptor itself and `Blue()` its id. The slots carry the keys, and the `Id` accessors only
 * refer to the slots, so both families draw on the same list asset. Lookup by accessor name, which
 * `Descriptor::FromString` relies on, comes from the `GenericContentMap` base. The ids themselves
 * are stored in the asset and not here, so the order of the names below has no effect on them.
 */
#pragma once

#include "content/descriptors/Descriptor.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

namespace Content {

/// The asset that lists every descriptor in the order of their ids.
class DescriptorList : public ContentList<Descriptor> {};

} // namespace Content

/// Every descriptor by key, and the well-known ones by name: `Descriptors::dBlue()`.
class Descriptors : public GenericContentMap<Descriptors, Content::DescriptorList, Descriptor> {
public:
    static constexpr std::string_view ResourceFile = "AllDescriptors_List";
    // Stands before the key in a slot's name: "d" and "Blue" give "dBlue".
    // `Descriptor::FromString` also uses it to recognise an id accessor given in place of a slot,
    // so it has to agree with the names below.
    static constexpr std::string_view ACCESSOR_PREFIX = "d";

    /// Throws when the ids do not follow the list's order or do not fit in a `DescriptorSet`.
    Descriptors();

    // The argument is the descriptor's key, and the member's name is that key after the prefix.
    // Calling a slot gives the descriptor, or null when the list lacks it, so check the result
    // where the asset may be incomplete. `inline` gives the whole program one object for each slot
    // although it is defined in a header. A new descriptor needs its slot here, before the `Id`
    // that refers to it, because that initializer can only name members already declared.
    static inline const Slot dAccordion{"Accordion"};
    static inline const Slot dAlchemy{"Alchemy"};
    static inline const Slot dAllowsMatchlessSwaps{"AllowsMatchlessSwaps"};
    static inline const Slot dAllowsMatchlessSwapsMove{"AllowsMatchlessSwapsMove"};
    static inline const Slot dBaseGem{"BaseGem"};
    static inline const Slot dBlocksDamage{"BlocksDamage"};
    static inline const Slot dBlocksMatches{"BlocksMatches"};
    static inline const Slot dBlue{"Blue"};
    static inline const Slot dBomb{"Bomb"};
    static inline const Slot dButtercup{"Buttercup"};
    static inline const Slot dButterfly{"Butterfly"};
    static inline const Slot dCage{"Cage"};
    static inline const Slot dCannon{"Cannon"};
    static inline const Slot dCocoon{"Cocoon"};
    static inline const Slot dCollectionEvent{"CollectionEvent"};
    // The plain tag and the coloured ones are separate descriptors with separate ids: a set that
    // holds only `dCraftingBlue` does not contain `dCrafting`.
    static inline const Slot dCrafting{"Crafting"};
    static inline const Slot dCraftingBlue{"CraftingBlue"};
    static inline const Slot dCraftingGreen{"CraftingGreen"};
    static inline const Slot dCraftingOrange{"CraftingOrange"};
    static inline const Slot dCraftingPurple{"CraftingPurple"};
    static inline const Slot dCraftingRed{"CraftingRed"};
    static inline const Slot dCraftingWhite{"CraftingWhite"};
    static inline const Slot dCraftingYellow{"CraftingYellow"};
    static inline const Slot dCrystal{"Crystal"};
    static inline const Slot dDarkCube{"DarkCube"};
    static inline const Slot dDeadButterfly{"DeadButterfly"};
    static inline const Slot dDestroysCell{"DestroysCell"};
    static inline const Slot dDiagonalDetonator{"DiagonalDetonator"};
    static inline const Slot dDirt{"Dirt"};
    static inline const Slot dExplodedBomb{"ExplodedBomb"};
    static inline const Slot dFlameGem{"FlameGem"};
    static inline const Slot dFreezeAllowsSwaps{"FreezeAllowsSwaps"};
    static inline const Slot dFreezesGems{"FreezesGems"};
    static inline const Slot dFuse{"Fuse"};
    // Glass has slots for six colours, while crafting has seven. There is none for orange, so
    // `Descriptor::FromString("dGlassOrange")` throws "not found".
    static inline const Slot dGlass{"Glass"};
    static inline const Slot dGlassBlue{"GlassBlue"};
    static inline const Slot dGlassGreen{"GlassGreen"};
    static inline const Slot dGlassPurple{"GlassPurple"};
    static inline const Slot dGlassRed{"GlassRed"};
    static inline const Slot dGlassWhite{"GlassWhite"};
    static inline const Slot dGlassYellow{"GlassYellow"};
    static inline const Slot dGoal{"Goal"};
    static inline const Slot dGoalToggle{"GoalToggle"};
    static inline const Slot dGreen{"Green"};
    static inline const Slot dHyperCube{"HyperCube"};
    static inline const Slot dLitRocket{"LitRocket"};
    static inline const Slot dMoustache{"Moustache"};
    // An ordinary descriptor with its own id, not a null: a set that contains it is not empty.
    static inline const Slot dNone{"None"};
    static inline const Slot dOrange{"Orange"};
    static inline const Slot dPocket{"Pocket"};
    static inline const Slot dPreventGemFill{"PreventGemFill"};
    static inline const Slot dPromotionGem{"PromotionGem"};
    static inline const Slot dPurple{"Purple"};
    static inline const Slot dRaindeerDamage{"RaindeerDamage"};
    static inline const Slot dRed{"Red"};
    static inline const Slot dRocket{"Rocket"};
    static inline const Slot dSlingshot{"Slingshot"};
    static inline const Slot dStarGem{"StarGem"};
    static inline const Slot dSwapOneOkay{"SwapOneOkay"};
    static inline const Slot dSwappable{"Swappable"};
    // These four tags are independent bits. Having `dTakesMatchDamage` says nothing in a set test
    // about `dTakesMatchProxDamage`, so code that means both must test both.
    static inline const Slot dTakesDetonationDamage{"TakesDetonationDamage"};
    static inline const Slot dTakesDetonationProxDamage{"TakesDetonationProxDamage"};
    static inline const Slot dTakesMatchDamage{"TakesMatchDamage"};
    static inline const Slot dTakesMatchProxDamage{"TakesMatchProxDamage"};
    static inline const Slot dWall{"Wall"};
    static inline const Slot dWhite{"White"};
    static inline const Slot dYellow{"Yellow"};

    /// The accessor of a well-known descriptor's id; 0 when the list lacks the descriptor.
    struct Id {
        // 0 cannot clash with a real id, since ids start at 1. `DescriptorSet::Contains(int)`
        // takes the id minus one, so a missing descriptor becomes -1 there and is simply not
        // found. The id is read at run time, so it cannot serve as a case label.
        int operator()() const { return slot() ? slot()->IntValue() : 0; }

        // A reference, because the address of a static slot is a constant even though its
        // descriptor is only known at run time. That is what allows the accessors below to be
        // `constexpr`, and the descriptor is looked up at the call, not at initialization.
        const Slot& slot;
    };

    // Each accessor is named after its slot without the prefix. The pairing is by hand, and the
    // compiler would accept any slot here, so keep both names alike. In text only the slot's name
    // works: "dAccordion" is found, "Accordion" is refused as the wrong type.
    static constexpr Id Accordion{dAccordion};
    static constexpr Id Alchemy{dAlchemy};
    static constexpr Id AllowsMatchlessSwaps{dAllowsMatchlessSwaps};
    static constexpr Id AllowsMatchlessSwapsMove{dAllowsMatchlessSwapsMove};
    static constexpr Id BaseGem{dBaseGem};
    static constexpr Id BlocksDamage{dBlocksDamage};
    static constexpr Id BlocksMatches{dBlocksMatches};
    static constexpr Id Blue{dBlue};
    static constexpr Id Bomb{dBomb};
    static constexpr Id Buttercup{dButtercup};
    static constexpr Id Butterfly{dButterfly};
    static constexpr Id Cage{dCage};
    static constexpr Id Cannon{dCannon};
    static constexpr Id Cocoon{dCocoon};
    static constexpr Id CollectionEvent{dCollectionEvent};
    static constexpr Id Crafting{dCrafting};
    static constexpr Id CraftingBlue{dCraftingBlue};
    static constexpr Id CraftingGreen{dCraftingGreen};
    static constexpr Id CraftingOrange{dCraftingOrange};
    static constexpr Id CraftingPurple{dCraftingPurple};
    static constexpr Id CraftingRed{dCraftingRed};
    static constexpr Id CraftingWhite{dCraftingWhite};
    static constexpr Id CraftingYellow{dCraftingYellow};
    static constexpr Id Crystal{dCrystal};
    static constexpr Id DarkCube{dDarkCube};
    static constexpr Id DeadButterfly{dDeadButterfly};
    static constexpr Id DestroysCell{dDestroysCell};
    static constexpr Id DiagonalDetonator{dDiagonalDetonator};
    static constexpr Id Dirt{dDirt};
    static constexpr Id ExplodedBomb{dExplodedBomb};
    static constexpr Id FlameGem{dFlameGem};
    static constexpr Id FreezeAllowsSwaps{dFreezeAllowsSwaps};
    static constexpr Id FreezesGems{dFreezesGems};
    static constexpr Id Fuse{dFuse};
    static constexpr Id Glass{dGlass};
    static constexpr Id GlassBlue{dGlassBlue};
    static constexpr Id GlassGreen{dGlassGreen};
    static constexpr Id GlassPurple{dGlassPurple};
    static constexpr Id GlassRed{dGlassRed};
    static constexpr Id GlassWhite{dGlassWhite};
    static constexpr Id GlassYellow{dGlassYellow};
    static constexpr Id Goal{dGoal};
    static constexpr Id GoalToggle{dGoalToggle};
    static constexpr Id Green{dGreen};
    static constexpr Id HyperCube{dHyperCube};
    static constexpr Id LitRocket{dLitRocket};
    static constexpr Id Moustache{dMoustache};
    // When the list has this descriptor, its id is 1 or more; do not confuse it with the 0 that
    // stands for a missing descriptor.
    static constexpr Id None{dNone};
    static constexpr Id Orange{dOrange};
    static constexpr Id Pocket{dPocket};
    static constexpr Id PreventGemFill{dPreventGemFill};
    static constexpr Id PromotionGem{dPromotionGem};
    static constexpr Id Purple{dPurple};
    static constexpr Id RaindeerDamage{dRaindeerDamage};
    static constexpr Id Red{dRed};
    static constexpr Id Rocket{dRocket};
    static constexpr Id Slingshot{dSlingshot};
    static constexpr Id StarGem{dStarGem};
    static constexpr Id SwapOneOkay{dSwapOneOkay};
    static constexpr Id Swappable{dSwappable};
    static constexpr Id TakesDetonationDamage{dTakesDetonationDamage};
    static constexpr Id TakesDetonationProxDamage{dTakesDetonationProxDamage};
    static constexpr Id TakesMatchDamage{dTakesMatchDamage};
    static constexpr Id TakesMatchProxDamage{dTakesMatchProxDamage};
    static constexpr Id Wall{dWall};
    static constexpr Id White{dWhite};
    static constexpr Id Yellow{dYellow};
};

} // namespace Tessarine
