#pragma once

#include <string>

#include "app/events/PlatformEvents.h"
#include "engine/time/DateTime.h"

namespace Tessarine {

/// The player's stated age, and whether the SDK finds it old enough for social features and ads.
class AgeCompliance {
public:
    static constexpr int coppaCompliantAge = 21;
    static constexpr const char* savedUserAgeKey = "USER_AGE";
    static constexpr const char* savedUserBirthDate = "USER_BIRTH_DATE";
    static constexpr const char* savedUserCompliant = "USER_COMPLIANT";

    static AgeCompliance& GetInstance();

    /// Checks a stored birth date again, unless a check of this run has found the player compliant.
    void Initialize();

    /// Once it has, the age can no longer be changed.
    bool HasAnswer() const;
    bool IsAgeCompliant() const;
    int GetRequiredAge() const { return coppaCompliantAge; }

    /// Counts years only; 0 without a birth date.
    int UserAge() const;

    /// Starts a check, which ends in one of the two events. Does nothing if there is an answer already.
    void SetUserAge(int age);

    /// Now, when none is stored or it cannot be read.
    Engine::DateTime GetBirthDate() const;

    /// Year and month, such as "1990-7".
    std::string GetUserDateOfBirth() const;

private:
    void CheckAgeCompliance(Engine::DateTime dateOfBirth);
    void OnChecked(Engine::DateTime dateOfBirth, bool isCompliant);
    void OnCheckFailed(const std::string& reason);

    bool wasSuccessful = false;
};

} // namespace Tessarine
