/*
 * Asks the SDK whether a birth date passes its age check and keeps the outcome in the preferences.
 * SetUserAge and Initialize both go through CheckAgeCompliance, whose callback ends in OnChecked
 * or OnCheckFailed, and either one sends an event. Only OnChecked writes the preferences, so a
 * player whose first check failed still has no answer and can state an age again.
 */
#include "shell/legal/AgeCompliance.h"

#include "app/App.h"
#include "app/events/EventManager.h"
#include "engine/core/Log.h"
#include "engine/io/Preferences.h"
#include "engine/time/Clock.h"
#include "engine/util/Text.h"
#include "sdk/environment/CorvelBridge_AgeCompliance.h"
#include "sdk/tracking/CorvelBridge_Tracking.h"

namespace Tessarine {

using Engine::Clock;
using Engine::DateTime;
using Engine::Preferences;

AgeCompliance& AgeCompliance::GetInstance()
{
    static AgeCompliance instance;
    return instance;
}

void AgeCompliance::Initialize()
{
    // wasSuccessful starts as false in each run, so a stored positive answer is still checked once
    // more. Without a stored birth date no check starts and no event follows.
    if (!(wasSuccessful && IsAgeCompliant()) && Preferences::HasKey(savedUserBirthDate)) {
        CheckAgeCompliance(GetBirthDate());
    }
}

bool AgeCompliance::HasAnswer() const
{
    return Preferences::HasKey(savedUserCompliant);
}

bool AgeCompliance::IsAgeCompliant() const
{
    return Preferences::GetInt(savedUserCompliant, 0) != 0;
}

int AgeCompliance::UserAge() const
{
    // Someone born in December 1990 counts as 34 from January 2024 on, because months and days are
    // left out.
    return Clock::UtcNow().Year() - GetBirthDate().Year();
}

void AgeCompliance::SetUserAge(int age)
{
    if (!HasAnswer()) {
        // The age becomes today's date that many years back, so 30 stated in May 2024 gives a
        // birth date in May 1994.
        CheckAgeCompliance(Clock::UtcNow().AddYears(-age));
    }
}

DateTime AgeCompliance::GetBirthDate() const
{
    if (!Preferences::HasKey(savedUserBirthDate)) {
        return Clock::UtcNow();
    }
    const std::string text = Preferences::GetString(savedUserBirthDate);
    const std::optional<DateTime> date = DateTime::Parse(text);
    if (!date) {
        Engine::Log::Error("Error getting birth date from player preferences: {}", text + " is not a date");
    }
    return date.value_or(Clock::UtcNow());
}

std::string AgeCompliance::GetUserDateOfBirth() const
{
    return GetBirthDate().ToString("yyyy-M");
}

void AgeCompliance::CheckAgeCompliance(DateTime dateOfBirth)
{
    CorvelBridge_AgeCompliance::CheckCompliance(dateOfBirth, [this, dateOfBirth](bool isCompliant, const auto& error) {
        if (error.IsNull()) {
            OnChecked(dateOfBirth, isCompliant);
        } else {
            OnCheckFailed(error.GetReason());
        }
    });
}

void AgeCompliance::OnChecked(DateTime dateOfBirth, bool isCompliant)
{
    Engine::Log::Info("Check compliance succeeded: {}", Engine::Text::FromBool(isCompliant));
    wasSuccessful = true;
    Preferences::SetInt(savedUserAgeKey, Clock::UtcNow().Year() - dateOfBirth.Year());
    Preferences::SetInt(savedUserCompliant, isCompliant ? 1 : 0);
    Preferences::SetString(savedUserBirthDate, dateOfBirth.ToString("yyyy-MM-dd"));
    Preferences::Save();
    // GetUserDateOfBirth reads the date back from the preferences, so this must come after
    // SetString.
    CorvelBridge_Tracking::GetComponent().AddCustomSessionValue("ageGateDob", GetUserDateOfBirth());
    App::EventManager().SendEvent<Events::CorvelRefreshAgeSuccess>();
}

void AgeCompliance::OnCheckFailed(const std::string& reason)
{
    Engine::Log::Warning("Error checking age compliance: {}", reason);
    // Stored values stay as they were; the cleared flag lets the next Initialize check again.
    wasSuccessful = false;
    App::EventManager().SendEvent<Events::CorvelRefreshAgeFailure>();
}

} // namespace Tessarine
