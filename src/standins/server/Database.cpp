/*
 * Runs SQL against one SQLite file over a connection that the first statement opens and the
 * destructor closes. Execute, QueryOne and Transaction send their statements through Query, which
 * prepares, binds, steps and finalizes anew on each call. Connection tries a damaged file a second
 * time after moving it away. SQLite's error codes become exceptions in Require and Connection, so
 * callers check no codes.
 */
#include "standins/server/Database.h"

#include "engine/core/Log.h"
#include "engine/io/Files.h"

#include <sqlite3.h>

#include <cstring>

namespace StandIns {

namespace {

constexpr int BUSY_TIMEOUT_MILLISECONDS = 2000;

using Statement = std::unique_ptr<sqlite3_stmt, int (*)(sqlite3_stmt*)>;

template <class Type>
Type Read(const Database::Value& value)
{
    // No conversion takes place: a column holding the real 2.0 reads as 0 through Integer, not as
    // 2.
    const Type* held = std::get_if<Type>(&value);
    return held ? *held : Type();
}

int Bind(sqlite3_stmt* statement, int place, const Database::Value& value)
{
    if (const auto* integer = std::get_if<int64_t>(&value)) {
        return sqlite3_bind_int64(statement, place, *integer);
    }
    if (const auto* real = std::get_if<double>(&value)) {
        return sqlite3_bind_double(statement, place, *real);
    }
    if (const auto* text = std::get_if<std::string>(&value)) {
        // SQLITE_STATIC means that SQLite keeps the pointer and copies nothing, so the values must
        // outlive the statement. Query sees to that by finalizing before it returns.
        return sqlite3_bind_text64(statement, place, text->data(), text->size(), SQLITE_STATIC, SQLITE_UTF8);
    }
    return sqlite3_bind_null(statement, place);
}

Database::Value ReadColumn(sqlite3_stmt* statement, int column)
{
    switch (sqlite3_column_type(statement, column)) {
    case SQLITE_NULL:
        return {};
    case SQLITE_INTEGER:
        return static_cast<int64_t>(sqlite3_column_int64(statement, column));
    case SQLITE_FLOAT:
        return sqlite3_column_double(statement, column);
    default:
        // Text and blobs both arrive here, and the byte count keeps any zero bytes inside them.
        // The copy is needed because SQLite's pointer lasts only until the next step.
        const auto* bytes = static_cast<const char*>(sqlite3_column_blob(statement, column));
        return std::string(bytes, bytes + sqlite3_column_bytes(statement, column));
    }
}

Database::Row ReadRow(sqlite3_stmt* statement)
{
    Database::Row row;
    for (int column = 0; column < sqlite3_column_count(statement); ++column) {
        row.columns.push_back(ReadColumn(statement, column));
    }
    return row;
}

/// Answers SQLITE_CORRUPT for damage anywhere in the file, not only where the schema looks.
int SetUp(sqlite3* connection, const std::string& schema)
{
    // An undamaged file gives the single row "ok", for which strcmp returns 0. Any other row gives
    // nonzero, which makes sqlite3_exec stop with SQLITE_ABORT, translated below to
    // SQLITE_CORRUPT.
    const auto stopAtDamage = [](void*, int, char** verdict, char**) { return std::strcmp(verdict[0], "ok"); };
    sqlite3_busy_timeout(connection, BUSY_TIMEOUT_MILLISECONDS);
    const int verdict = sqlite3_exec(connection, "PRAGMA quick_check", stopAtDamage, nullptr, nullptr);
    if (verdict != SQLITE_OK) {
        return verdict == SQLITE_ABORT ? SQLITE_CORRUPT : verdict;
    }
    // The server usually lives in the game's own process, where megabytes of cached pages would be a waste.
    const std::string settings = "PRAGMA journal_mode = WAL; PRAGMA cache_size = -256; ";
    // A negative cache_size counts KiB, so the limit is 256 KiB. The first statement that fails
    // ends the run, and its code becomes the result of Open.
    return sqlite3_exec(connection, (settings + schema).c_str(), nullptr, nullptr, nullptr);
}

} // namespace

int64_t Database::Row::Integer(std::size_t column) const
{
    return Read<int64_t>(columns.at(column));
}

std::string Database::Row::Text(std::size_t column) const
{
    return Read<std::string>(columns.at(column));
}

Database::Database(std::string path, std::string schema) : path(std::move(path)), schema(std::move(schema)) {}

Database::~Database()
{
    // Closing null does nothing, which covers a database that was never used.
    sqlite3_close(connection);
}

int Database::Execute(std::string_view sql, const Values& values)
{
    Query(sql, values);
    // SQLite counts only INSERT, UPDATE and DELETE here. After another statement, such as BEGIN,
    // the number is still that of an earlier one.
    return sqlite3_changes(connection);
}

std::vector<Database::Row> Database::Query(std::string_view sql, const Values& values)
{
    sqlite3_stmt* prepared = nullptr;
    // Only the first statement in the text is compiled, so several need several calls.
    Require(sqlite3_prepare_v2(Connection(), sql.data(), static_cast<int>(sql.size()), &prepared, nullptr) ==
            SQLITE_OK);
    const Statement statement(prepared, sqlite3_finalize);
    // SQLite numbers places from 1. A value too many fails with an exception, while a place left
    // without a value reads as NULL.
    for (int place = 1; const Value& value : values) {
        Require(Bind(prepared, place++, value) == SQLITE_OK);
    }

    std::vector<Row> rows;
    // A statement without rows does all its work in the first step and gives SQLITE_DONE at once.
    for (int result = sqlite3_step(prepared); result != SQLITE_DONE; result = sqlite3_step(prepared)) {
        Require(result == SQLITE_ROW);
        rows.push_back(ReadRow(prepared));
    }
    return rows;
}

std::optional<Database::Row> Database::QueryOne(std::string_view sql, const Values& values)
{
    std::vector<Row> rows = Query(sql, values);
    return rows.empty() ? std::nullopt : std::optional(std::move(rows.front()));
}

void Database::Transaction(const std::function<void()>& action)
{
    // IMMEDIATE takes the write lock now, so a wait for another writer comes before the action has
    // run. Transactions do not nest: an inner BEGIN throws, and being outside the try it leaves
    // the rollback to the outer call.
    Execute("BEGIN IMMEDIATE");
    try {
        action();
        Execute("COMMIT");
    } catch (...) {
        // The result is ignored because SQLite may have rolled back by itself already, and a
        // second exception would hide the first.
        sqlite3_exec(connection, "ROLLBACK", nullptr, nullptr, nullptr);
        throw;
    }
}

sqlite3* Database::Connection()
{
    if (connection) {
        return connection;
    }
    int result = Open();
    // Only damage moves the file. One that is merely locked or forbidden stays where it is, and
    // the next call tries again.
    if (result == SQLITE_CORRUPT || result == SQLITE_NOTADB) {
        SetAside();
        result = Open();
    }
    if (result != SQLITE_OK) {
        throw std::runtime_error(fmt::format("Cannot open {}: {}", path, sqlite3_errstr(result)));
    }
    return connection;
}

int Database::Open()
{
    Engine::Files::CreateDirectories(Engine::Files::DirectoryOf(path));
    int result = sqlite3_open(path.c_str(), &connection);
    if (result == SQLITE_OK) {
        result = SetUp(connection, schema);
    }
    if (result != SQLITE_OK) {
        // SQLite usually hands out a connection even when opening fails, so it must be closed.
        // Null makes Connection open again next time.
        sqlite3_close(std::exchange(connection, nullptr));
    }
    return result;
}

void Database::SetAside() const
{
    Engine::Log::Warning("The database {} is damaged: it is kept aside, and a new one is begun", path);
    // The write-ahead log must go along, or SQLite could take it for the new file's. "a.db-wal"
    // becomes "a.db.unreadable-wal", the name that SQLite looks for beside "a.db.unreadable".
    for (const char* suffix : {"", "-wal", "-shm"}) {
        Engine::Files::Move(path + suffix, path + ".unreadable" + suffix);
    }
}

void Database::Require(bool succeeded) const
{
    if (!succeeded) {
        // The message belongs to the latest call on the connection, so check each call before
        // making another.
        throw std::runtime_error(fmt::format("{}: {}", path, sqlite3_errmsg(connection)));
    }
}

} // namespace StandIns
