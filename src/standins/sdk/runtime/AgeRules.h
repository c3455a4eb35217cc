#pragma once

#include <cstdint>
#include <optional>

namespace StandIns::Corvel {

enum class Compliance : int32_t { NoBirthdate = 1, TooYoung = 2, OldEnough = 3 };

/// The age of digital consent in the device's country.
int MinimumAge();

/// In seconds from 1970; it lasts from run to run.
std::optional<double> Birthdate();
void SetBirthdate(double seconds);

Compliance CheckAge();

} // namespace StandIns::Corvel
