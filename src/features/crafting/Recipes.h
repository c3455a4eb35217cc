/*
 * Ties the asset that holds the recipe list to a set of named slots, so that code can refer to one
 * recipe directly. The book describes its fields to the engine, and the map is built from the
 * book's type and the recipe's type.
 */
#pragma once

#include "content/maps/GenericContentMap.h"
#include "features/crafting/RecipeDescription.h"

namespace Tessarine {

/// The asset that lists the recipes.
class RecipeBook : public ContentList<RecipeDescription> {
public:
    static void Describe(Engine::Fields<RecipeBook>& fields)
    {
        fields.Base<ContentList<RecipeDescription>>();
        // The string is the name that the engine knows the field by. It need not equal the
        // member's name, so the member can be renamed while the string stays.
        fields.Add("Recipes", &RecipeBook::Recipes);
    }

    /// Those that the panel lists, in its order.
    std::vector<RecipeDescription*> Recipes;
};

/// What the laboratory can make.
class Recipes : public GenericContentMap<Recipes, RecipeBook, RecipeDescription> {
public:
    // Has to match the asset's name letter for letter, spelling included.
    static constexpr std::string_view ResourceFile = "AllRecipies_List";

    // Calling a slot gives its recipe: the card compares its own recipe with
    // Recipes::BronzeTreat(). Being inline, the slots can be defined in this header and included
    // by several source files.
    static inline const Slot BlazingSteed{"BlazingSteed"};
    static inline const Slot BronzeTreat{"BronzeTreat"};
    static inline const Slot ButterflyMagnet{"ButterflyMagnet"};
    static inline const Slot CellSwapper{"CellSwapper"};
    static inline const Slot Detonator{"Detonator"};
    static inline const Slot Hammer{"Hammer"};
    static inline const Slot MicroScrambler{"MicroScrambler"};
    static inline const Slot Moustache{"Moustache"};
    static inline const Slot MysteryGem{"MysteryGem"};
    static inline const Slot PhoenixPrism{"PhoenixPrism"};
    static inline const Slot PositiveThinking{"PositiveThinking"};
    static inline const Slot RainDeer{"RainDeer"};
    static inline const Slot Scrambler{"Scrambler"};
    static inline const Slot Starwhal{"Starwhal"};
    static inline const Slot SwapperDarkCube{"SwapperDarkCube"};
    static inline const Slot SwapperFlame{"SwapperFlame"};
    static inline const Slot SwapperHyper{"SwapperHyper"};
    static inline const Slot SwapperStar{"SwapperStar"};
    static inline const Slot Ticket{"Ticket"};
    static inline const Slot TideTurner{"TideTurner"};
    static inline const Slot TimeMachine{"TimeMachine"};
    static inline const Slot TreasureChestKey{"TreasureChestKey"};
    static inline const Slot WildBull{"WildBull"};
};

} // namespace Tessarine
