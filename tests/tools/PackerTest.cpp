/*
 * Runs the packer program on small asset trees written to a scratch directory and reads back what
 * it leaves in the output directory. A fixture test authors files, packs them through the shell,
 * then judges by the exit status, the bundles, the ConceptFile or the error text. Assets and
 * output stay in place between two packs of one test, so a second pack shows how the packer treats
 * what an earlier one left. The ZipArchive test needs neither the fixture nor the program.
 */
#include "content/bundles/ConceptFile.h"
#include "engine/assets/Asset.h"
#include "engine/bundles/Bundle.h"
#include "engine/io/Files.h"
#include "support/engine/Sandbox.h"

#include <gmock/gmock.h>

#include <cstdlib>

using namespace Engine;
using Tessarine::Bundles::ConceptFile;
using testing::ElementsAre;

namespace {

class PackerTest : public testing::Test {
protected:
    void Author(const std::string& path, const std::string& text) const { Files::Write(assets + "/" + path, text); }

    // The packer has to lie beside the test program. Only an exit status of zero counts as
    // success, so a refusal, a crash and a program that cannot be started come out alike, as
    // false.
    bool Pack() const
    {
        const std::string packer = Files::ProgramDirectory() + "/tessarine-packer";
        return std::system(fmt::format("'{}' '{}' '{}'", packer, assets, output).c_str()) == 0;
    }

    // Reads the file anew on each call. A ConceptFile kept from before a second Pack() therefore
    // still tells the old versions.
    ConceptFile Concepts() const { return ConceptFile(Files::Read(output + "/ConceptFile.txt").value()); }

    const std::string assets = Testing::ScratchDirectory() + "/assets";
    const std::string output = Testing::ScratchDirectory() + "/packed";
};

} // namespace

TEST(ZipArchive, RefusesFilesThatTogetherUnpackToTooMuch)
{
    // Two entries of 33 << 20 = 34,603,008 bytes each unpack to 69,206,016 bytes, which is 66 MiB.
    const std::string zeros(33 << 20, '\0');
    EXPECT_THROW(ZipArchive(ZipArchive::Pack({{"a", zeros}, {"b", zeros}})), std::runtime_error);
}

TEST_F(PackerTest, AssetsBecomeConceptsUnlessAManifestOrANamesakeSaysOtherwise)
{
    Author("loose.txt", "not packed");
    Author("a/levels.bundle/early/One.level.json", "{}");
    // Notes lies in two bundles under the same name, so neither of them becomes a concept, whereas
    // One takes its ID from its file name without directory or suffixes.
    Author("a/levels.bundle/Notes.txt", "");
    Author("b/extra.bundle/Notes.txt", "");
    Author("c/isle.bundle/All.templates.json", R"({"Isle": {}, "Part": {}})");
    // A manifest that lists concepts decides alone: Isle goes in under the ID FirstIsle, and Part,
    // which it does not list, stays out.
    Author("c/isle.bundle/bundle.json", R"({"dependencies": ["levels"], "concepts": {"FirstIsle": "Isle"}})");
    ASSERT_TRUE(Pack());

    const ConceptFile concepts = Concepts();
    EXPECT_THAT(concepts.ConceptIDs(), ElementsAre("One", "FirstIsle"));
    // The manifest says "levels"; the ConceptFile gives the full file name.
    EXPECT_THAT(concepts.GetBundleDependencies("isle.bundle"), ElementsAre("levels.bundle"));
    Bundle& levels = Bundle::Open(Files::Read(output + "/levels.bundle").value());
    EXPECT_EQ(levels.Load("One", IsA<TextAsset>).As<TextAsset>()->text, "{}");
}

TEST_F(PackerTest, AVersionFollowsItsContentsAndARemovedBundleGoes)
{
    for (const std::string name : {"kept", "changed", "removed"}) {
        Author(name + ".bundle/" + name + ".txt", "one");
    }
    ASSERT_TRUE(Pack());
    const ConceptFile before = Concepts();

    Author("changed.bundle/changed.txt", "two");
    Files::DeleteDirectory(assets + "/removed.bundle");
    ASSERT_TRUE(Pack());
    // Packed twice with the same text, the bundle must keep its version, so a version cannot
    // depend on the time or the number of packs.
    EXPECT_EQ(Concepts().GetBundleVersion("kept.bundle"), before.GetBundleVersion("kept.bundle"));
    EXPECT_NE(Concepts().GetBundleVersion("changed.bundle"), before.GetBundleVersion("changed.bundle"));
    EXPECT_EQ(ZipArchive(Files::Read(output + "/changed.bundle").value()).Read("changed.txt"), "two");
    EXPECT_FALSE(Files::Exists(output + "/removed.bundle"));
}

TEST_F(PackerTest, AnArchiveNotesItsVersionAlsoIfItIsEmptyOrWasPackedWithoutOne)
{
    Author("full.bundle/one.txt", "one");
    Author("empty.bundle/bundle.json", "{}");
    // This archive already has the right contents but no version as its comment. The packer must
    // not take it for up to date merely because the files in it match.
    Files::Write(output + "/full.bundle", ZipArchive::Pack({{"one.txt", "one"}}));
    ASSERT_TRUE(Pack());
    for (const std::string name : {"full.bundle", "empty.bundle"}) {
        EXPECT_EQ(ZipArchive(Files::Read(output + "/" + name).value()).Comment(),
                  std::to_string(Concepts().GetBundleVersion(name)));
    }
}

TEST_F(PackerTest, ALevelCanNameOnlyContentThatExists)
{
    Author("Rules.assets.json", R"({"Crystal1": {"type": "Rule"}, "FewGems": {"type": "Rule"}})");
    // The first picture spells both names as in Rules.assets.json. The others misspell one as a
    // piece on the board, as a sequence and as an override, since each of these is looked up.
    const std::pair<const char*, bool> cases[] = {
        {"sequence FewGems\n. Crystal1 v:SpawnSequencerOverride=FewGems", true},
        {". Crystl1", false},
        {"sequence FewGem\n. .", false},
        {". v:SpawnSequencerOverride=FewGem", false},
    };
    for (const auto& [picture, isSound] : cases) {
        // Writes over the same file in each round, so a faulty picture does not spoil the next
        // case.
        Author("a.bundle/One.level.txt", picture);
        EXPECT_EQ(Pack(), isSound) << picture;
    }
}

TEST_F(PackerTest, NamesTheFileWhoseTextsAreFaultyAndNotTheEventThatTakesThemIn)
{
    Author("feast.bundle/strings/en-US.json", R"({"Title": "Feast"})");
    Author("map/strings/en-US.json", R"({"Title": "Map"})");
    Author("map/strings/de-DE.json", R"({"Heading": "Karte"})");
    // Not valid JSON, and its name only contains that of a text file. Packing succeeds only if
    // such leftovers are passed over.
    Author("map/strings/.de-DE.json.swp", "an editor's");
    EXPECT_TRUE(Pack());
    // The first text has a comma before its closing brace, which is column 20. The second repeats
    // an id; feast.bundle may have the same Title as map, but store may not.
    for (const auto& [texts, fault] : {std::pair{R"({"Heading": "Shop",})", "parse error at line 1, column 20"},
                                       {R"({"Heading": "Shop", "Title": "Shop"})", "has the id \"Title\" too"}}) {
        Author("store/strings/en-US.json", texts);
        // The capture works on the file descriptor, which the packer inherits, so it also catches
        // what that process writes.
        testing::internal::CaptureStderr();
        EXPECT_FALSE(Pack());
        EXPECT_THAT(testing::internal::GetCapturedStderr(),
                    testing::AllOf(testing::HasSubstr("/store/strings/en-US.json: "), testing::HasSubstr(fault),
                                   testing::Not(testing::HasSubstr("feast"))));
    }
}

TEST_F(PackerTest, RefusesAFaultyManifest)
{
    // In turn: broken JSON, an unknown key, a bundle that depends on itself, a dependency that
    // does not exist, and a concept for an asset that does not exist.
    for (const char* manifest : {"{", R"({"needs": []})", R"({"dependencies": ["a"]})", R"({"dependencies": ["none"]})",
                                 R"({"concepts": {"Id": "NoSuchAsset"}})"}) {
        Author("a.bundle/bundle.json", manifest);
        EXPECT_FALSE(Pack()) << manifest;
    }
}
