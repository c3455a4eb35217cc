#pragma once

#include <cstdint>
#include <functional>
#include <optional>
#include <string>
#include <string_view>
#include <variant>
#include <vector>

struct sqlite3;

namespace StandIns {

/// An SQLite file for a service's data, opened on first use. Values reach a statement only through its "?" places.
/// A damaged file is kept aside and replaced by an empty one. Every other failure throws std::runtime_error.
class Database {
public:
    using Value = std::variant<std::monostate, int64_t, double, std::string>;
    using Values = std::vector<Value>;

    /// One row of a result, by column number. A value of another type reads as 0 or empty.
    struct Row {
        Values columns;

        int64_t Integer(std::size_t column) const;
        std::string Text(std::size_t column) const;
    };

    /// `schema` is run on opening: any number of "CREATE ... IF NOT EXISTS" statements.
    Database(std::string path, std::string schema);
    Database(const Database&) = delete;
    Database& operator=(const Database&) = delete;
    ~Database();

    /// Returns how many rows were changed.
    int Execute(std::string_view sql, const Values& values = {});
    std::vector<Row> Query(std::string_view sql, const Values& values = {});
    std::optional<Row> QueryOne(std::string_view sql, const Values& values = {});
    /// Keeps all of the action's changes or, if it throws, none.
    void Transaction(const std::function<void()>& action);

private:
    sqlite3* Connection();
    /// Answers SQLite's result code.
    int Open();
    void SetAside() const;
    void Require(bool succeeded) const;

    std::string path;
    std::string schema;
    sqlite3* connection = nullptr;
};

} // namespace StandIns
