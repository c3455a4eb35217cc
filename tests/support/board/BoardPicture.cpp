/*
 * Turns written boards into rows of words and live cells back into words, so that a test can
 * compare the two. The constructor splits text and no more; what a word means is decided in
 * PieceFor, when a piece is to be placed, and in WordFor, when a cell is read. The two directions
 * must agree on their letters: GemAssetName reads the kinds that KindLetter writes. Assets come
 * through Rule, which registers the game's types first, while the colourless stone is defined
 * here.
 */
#include "support/board/BoardPicture.h"

#include "board/model/ModelCell.h"
#include "board/model/spawning/PieceDefinition.h"
#include "content/descriptors/Descriptors.h"
#include "support/board/RuleAssets.h"

#include <fmt/format.h>

#include <cctype>
#include <iterator>
#include <map>
#include <sstream>

namespace Testing {

using namespace Tessarine;
using namespace Tessarine::Model;

namespace {

const PieceDefinition& Stone()
{
    RegisterTypesOnce();
    // The text is added only while Load finds no TestStone, so later calls do not define it again.
    if (!Engine::Resources::Load<PieceDefinition>("TestStone")) {
        Engine::Resources::AddText("TestStone.assets.json", R"({"TestStone": {
            "type": "PieceDefinition", "BehaviorDescriptors": ["Swappable", "TakesMatchDamage", "TakesDetonationDamage"]
        }})");
    }
    return Rule<PieceDefinition>("TestStone");
}

// The first letter picks the colour and the rest the kind: rF gives RedFlameGem, and a lone r
// leaves an empty rest, which gives RedGem. A letter in neither table makes at throw
// std::out_of_range.
std::string GemAssetName(std::string_view word)
{
    static const std::map<char, std::string> colors{{'r', "Red"},  {'o', "Orange"}, {'y', "Yellow"}, {'g', "Green"},
                                                    {'b', "Blue"}, {'p', "Purple"}, {'w', "White"}};
    static const std::map<std::string_view, std::string> kinds{
        {"", "Gem"},      {"F", "FlameGem"},  {"S", "StarGem"},      {"P", "PhoenixGem"},
        {"R", "RainGem"}, {"B", "Butterfly"}, {"M", "MoustacheGem"}, {"C", "CrystalGem"}};
    return colors.at(word.front()) + kinds.at(word.substr(1));
}

std::string_view KindLetter(const ModelPiece& piece)
{
    const std::pair<bool, std::string_view> letters[] = {
        {piece.IsFlameGem, "F"},
        {piece.IsStarGem, "S"},
        {piece.IsDiagonalDetonator, "P"},
        {piece.IsRaindeer, "R"},
        {piece.IsButterfly, "B"},
        {piece.HasDescriptor(Descriptors::dMoustache()), "M"},
        {piece.ReplacementFixture != nullptr, "C"},
    };
    // The first true entry wins, so the order of the table decides for a piece with several
    // traits.
    const auto letter = std::ranges::find_if(letters, [](const auto& entry) { return entry.first; });
    return letter == std::end(letters) ? "" : letter->second;
}

std::string PieceWord(const ModelPiece& piece)
{
    if (piece.IsCube()) {
        return piece.IsHyperCube ? "H" : "K";
    }
    if (piece.IsDaBomb) {
        return fmt::format("T{}", piece.Sequencer->GetCurrentCount());
    }
    const char color = piece.Color() ? static_cast<char>(std::tolower(piece.Color()->Key().front())) : 'x';
    return color + std::string(KindLetter(piece));
}

/// A name that ends in the fixture's hit points follows them down. One placed during play goes by a descriptor.
std::string FixtureWord(const ModelFixture& fixture)
{
    std::string word = fixture.Name;
    if (word == "unnamed") {
        return fixture.HasDescriptor(Descriptors::dCrystal()) ? "Crystal" + std::to_string(fixture.HitPoints) : word;
    }
    // Crystal2 with one hit point left reads Crystal1. One character is replaced, so this works
    // for 0 to 9 hit points.
    if (std::isdigit(word.back())) {
        word.back() = static_cast<char>('0' + fixture.HitPoints);
    }
    if (fixture.IsRocket || fixture.IsCannon || fixture.IsSlingshot) {
        // Orientation indexes the arrows: 0 is ^, 1 is >, 2 is v and 3 is <.
        word += "^>v<"[fixture.Orientation];
    }
    return word;
}

} // namespace

BoardPicture::BoardPicture(std::string_view text)
{
    std::istringstream lines{std::string(text)};
    for (std::string line; std::getline(lines, line);) {
        std::istringstream words(line);
        std::vector<std::string> row(std::istream_iterator<std::string>(words), {});
        // Blank lines make no row, so a raw string may start and end with a line break.
        if (!row.empty()) {
            Rows.push_back(std::move(row));
        }
    }
}

// The word must not be empty, and a gem's word must come without its fixture, because everything
// after the first letter is looked up as the kind. The count in T3 is ignored here.
const ISpawnablePiece* BoardPicture::PieceFor(std::string_view word)
{
    switch (word.front()) {
    case '.':
    case '?':
    case 'v':
        return nullptr;
    case 'x':
        return &Stone();
    case 'H':
        return &Rule<PieceDefinition>("HyperCubeGem");
    case 'K':
        return &Rule<PieceDefinition>("DarkCubeGem");
    case 'T':
        return &Rule<PieceDefinition>("TimeBomb");
    default:
        return &Rule<PieceDefinition>(GemAssetName(word));
    }
}

std::string BoardPicture::WordFor(const ModelCell& cell)
{
    const std::string empty = cell.IsSpawner() ? "v" : ".";
    const std::string held = cell.Piece ? PieceWord(*cell.Piece) : empty;
    return cell.Fixture ? held + ":" + FixtureWord(*cell.Fixture) : held;
}

std::string BoardPicture::Text() const
{
    std::string text;
    for (const std::vector<std::string>& row : Rows) {
        text += '\n';
        for (const std::string& word : row) {
            // Pads to three characters, so columns line up for words of one or two.
            text += word + (word.size() == 1 ? "  " : " ");
        }
    }
    return text;
}

std::ostream& operator<<(std::ostream& stream, const BoardPicture& picture)
{
    return stream << picture.Text() << '\n';
}

} // namespace Testing
