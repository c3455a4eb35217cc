#pragma once

#include <map>
#include <string>

namespace StandIns {

/// The phone's key-value store: a JSON file that is rewritten on every change.
class Registry {
public:
    explicit Registry(std::string filePath);

    std::string Get(const std::string& key, const std::string& fallback = {}) const;
    void Set(const std::string& key, const std::string& value);

private:
    std::string path;
    std::map<std::string, std::string> values;
    bool isSaved = true;
};

} // namespace StandIns
