/*
 * Checks how ConceptFile parses its JSON text. One test shows which loose input it accepts and the
 * normal form it writes back, the other lists texts that must make the constructor throw.
 */
#include "content/bundles/ConceptFile.h"

#include <gmock/gmock.h>

using Tessarine::Bundles::ConceptFile;

namespace {

// The header ends in a comma, so the argument must hold at least one JSON member.
std::string FileWith(const std::string& members)
{
    return R"({"Header": {"Date": "2017-03-01T09:30:00", "Packaged": 1}, )" + members + "}";
}

} // namespace

TEST(ConceptFile, ReadsLenientlyAndWritesWhatItReads)
{
    // The version "7.9" is cut to 7 and "soon" becomes 0. Repeated names keep their first place,
    // so c, b, c becomes c, b, and a missing dependency list is written as an empty one.
    const ConceptFile file(FileWith(R"(
        "Bundles": [{"Name": "a", "Version": "7.9", "Dependencies": ["c", "b", "c"]}, {"Name": "b", "Version": 7},
                    {"Name": "c", "Version": "soon"}],
        "Concept IDs": [{"ID": "Isle", "Bundle": "a", "Assets": ["y", "x", "y"]}])"));
    const std::string written = R"({"Header":{"Date":"03/01/2017 09:30:00","Packaged":"True"},"Bundles":[)"
                                R"({"Name":"a","Version":"7","Dependencies":["c","b"]},)"
                                R"({"Name":"b","Version":"7","Dependencies":[]},)"
                                R"({"Name":"c","Version":"0","Dependencies":[]}],)"
                                R"("Concept IDs":[{"ID":"Isle","Bundle":"a","Assets":["y","x"]}]})";
    EXPECT_EQ(file.ToString(), written);
    // Reading the normal form and writing it again must change nothing.
    EXPECT_EQ(ConceptFile(written).ToString(), written);
    EXPECT_EQ(file.GetAssets("Isle").front().ToString(), "'y' in 'a'");
    // A bundle list of the wrong JSON type is skipped without an exception.
    EXPECT_FALSE(ConceptFile(FileWith(R"("Bundles": {"Name": "a"})")).ContainsBundle("a"));
}

TEST(ConceptFile, RejectsAFileThatCannotBeReliedOn)
{
    // Besides malformed text, these cover missing and repeated names, paths that lead out of the
    // folder, unlisted dependencies and a dependency cycle.
    const std::string texts[] = {
        "<html>",
        "[]",
        R"({"Header": {"Date": "yesterday"}})",
        FileWith(R"("Bundles": [{"Version": 1}])"),
        FileWith(R"("Bundles": [{"Name": "a"}, {"Name": "a"}])"),
        FileWith(R"("Bundles": [{"Name": "../a"}])"),
        FileWith(R"("Bundles": [{"Name": "/etc/passwd"}])"),
        FileWith(R"("Bundles": [{"Name": "a", "Dependencies": ["unlisted"]}])"),
        FileWith(R"("Bundles": [{"Name": "a", "Dependencies": ["b"]}, {"Name": "b", "Dependencies": ["a"]}])"),
        FileWith(R"("Concept IDs": [{"Bundle": "a", "Assets": ["x"]}])"),
        FileWith(R"("Concept IDs": [{"ID": "i", "Bundle": "a", "Assets": []}])"),
        FileWith(R"("Concept IDs": [{"ID": "i", "Bundle": "a", "Assets": ["x"]},
                                    {"ID": "i", "Bundle": "a", "Assets": ["y"]}])"),
    };
    for (const std::string& text : texts) {
        EXPECT_THROW(ConceptFile{text}, std::exception) << text;
    }
}
