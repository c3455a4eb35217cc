#pragma once

#include "content/levels/LossDescription.h"
#include "content/maps/GenericContentMap.h"

namespace Tessarine {

/// The asset that lists the loss reasons.
class LossDescriptionList : public ContentList<LossDescription> {};

/// The reasons for losing a level.
class LossDescriptions : public GenericContentMap<LossDescriptions, LossDescriptionList, LossDescription> {
public:
    static constexpr std::string_view ResourceFile = "AllLossDescriptions_List";

    static inline const Slot ButterfliesEscaped{"ButterfliesEscaped"};
    static inline const Slot Cheated{"Cheated"};
    static inline const Slot NoMoreScrambles{"NoMoreScrambles"};
    static inline const Slot OutOfMoves{"OutOfMoves"};
    static inline const Slot OutOfTime{"OutOfTime"};
};

} // namespace Tessarine
