/*
 * Checks the server's port handling, the limits of its file answers, and how its database deals
 * with damaged files, awkward values and failed transactions. The tests work on real files under
 * the data path, and reopen them to see what was truly kept.
 */
#include "standins/server/Server.h"

#include "engine/io/Files.h"
#include "standins/server/Database.h"

#include <gtest/gtest.h>

using namespace StandIns;
namespace Files = Engine::Files;

TEST(Server, RefusesAPortThatIsInUse)
{
    Server first(Files::DataPath("first"));
    Server second(Files::DataPath("second"));
    ASSERT_TRUE(first.Start());
    EXPECT_FALSE(second.Start(first.Port()));
    first.Stop();
    // The port is free once the first server has stopped, and Port still has to tell its number
    // then.
    EXPECT_TRUE(second.Start(first.Port()));
}

TEST(Server, ServesNoFileOutsideItsFolder)
{
    Files::Write(Files::DataPath("public/a.txt"), "a");
    Files::Write(Files::DataPath("secret.txt"), "secret");
    EXPECT_EQ(Response::File(Files::DataPath("public"), "a.txt").body, "a");
    EXPECT_EQ(Response::File(Files::DataPath("public"), "../secret.txt").status, 404);
}

TEST(Database, ADamagedFileIsKeptAsideAndBegunAfresh)
{
    const std::string path = Engine::Files::DataPath("notes.db");
    const std::string schema = "CREATE TABLE IF NOT EXISTS notes (text TEXT)";
    // The temporary database is closed at the end of the statement, so the file is complete when
    // it is read below.
    Database(path, schema).Execute("INSERT INTO notes VALUES (?)", {std::string(50'000, 'x')});
    const std::string sound = Engine::Files::Read(path).value();

    // One file is no database at all; the other has a sound beginning but lacks its second half.
    for (const std::string& damage : {std::string("junk\n"), sound.substr(0, sound.size() / 2)}) {
        Engine::Files::Write(path, damage);
        EXPECT_TRUE(Database(path, schema).Query("SELECT text FROM notes").empty());
        // The second round has to replace the copy that the first one set aside.
        EXPECT_EQ(Engine::Files::Read(path + ".unreadable"), damage);
    }
}

TEST(Database, KeepsValuesAsGivenAndUndoesAFailedTransaction)
{
    const std::string path = Files::DataPath("server/notes.db");
    const std::string schema = "CREATE TABLE IF NOT EXISTS notes (id INTEGER PRIMARY KEY, text TEXT)";
    const std::string hostile = "'); DROP TABLE notes; --";
    {
        Database database(path, schema);
        database.Execute("INSERT INTO notes VALUES (?, ?)", {INT64_MAX, hostile});
        const auto insertTwice = [&] {
            // The first insert succeeds and the second breaks the primary key. Undoing must remove
            // both, so only the row from before the transaction is left.
            database.Execute("INSERT INTO notes VALUES (1, NULL)");
            database.Execute("INSERT INTO notes VALUES (1, NULL)");
        };
        EXPECT_THROW(database.Transaction(insertTwice), std::runtime_error);
    }
    const std::vector<Database::Row> rows = Database(path, schema).Query("SELECT id, text FROM notes");
    ASSERT_EQ(rows.size(), 1u);
    // The largest 64-bit integer would change if it passed through a double on its way.
    EXPECT_EQ(rows[0].Integer(0), INT64_MAX);
    EXPECT_EQ(rows[0].Text(1), hostile);
}
