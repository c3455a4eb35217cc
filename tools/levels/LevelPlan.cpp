/*
 * Turns the text of a level picture into a LevelPlan, or throws an error that names the line at
 * fault. The reader cuts the text into words once and goes over the lines three times: for the
 * legend, for the rows and for the statements. Rows create the cells, spelled out through the
 * legend and the tables below. The statements then add portals, conveyors, clouds, hatcheries and
 * board keys, and look up the squares of portals, hatcheries and clouds among those cells. The
 * passes share the plan, the legend and the set of conveyed squares.
 */
#include "LevelPlan.h"

#include "engine/util/Numbers.h"
#include "engine/util/Text.h"

#include <set>

namespace LevelPictures {

namespace {

using Words = std::span<const std::string>;
namespace Text = Engine::Text;

// A column is written as one letter from a to z, so a wider row would have squares without a name.
constexpr int MOST_COLUMNS = 26;
constexpr const char* BOMB_WARNING_COUNT = "3";

// The first letter of a gem's word picks the colour and the rest picks the kind: "rF" is "Red" and
// "FlameGem", so "RedFlameGem".
const std::map<char, std::string> Colors = {{'r', "Red"},  {'o', "Orange"}, {'y', "Yellow"}, {'g', "Green"},
                                            {'b', "Blue"}, {'p', "Purple"}, {'w', "White"}};
const std::map<std::string, std::string> GemKinds = {{"", "Gem"},         {"F", "FlameGem"},  {"S", "StarGem"},
                                                     {"P", "PhoenixGem"}, {"B", "Butterfly"}, {"M", "MoustacheGem"},
                                                     {"C", "CraftingGem"}};
const std::map<std::string, std::string> Cubes = {{"H", "HyperCubeGem"}, {"K", "DarkCubeGem"}};
const std::map<std::string, std::string> Sides = {{"up", "0"}, {"right", "1"}, {"down", "2"}, {"left", "3"}};

/// The words that stand for keys of the cell.
const std::map<std::string, std::string> Flags = {{"v", "IsSpawnpoint=True:AllowSwap=False"},
                                                  {"exit", "IsButterflyEscape=True"},
                                                  {"noswap", "AllowSwap=False"},
                                                  {"clear", "AlchemyState=Clear"},
                                                  {"lead", "AlchemyState=Lead"},
                                                  {"gold", "AlchemyState=Gold"},
                                                  {"goal", "AppendDescriptors=Goal"}};
const std::set<std::string> PieceKeys = {"PieceType", "DetonationCount", "WarningCount"};
const std::set<std::string> FixtureKeys = {
    "FixtureType",      "UpCells",           "DownCells",           "LeftCells",        "RightCells",
    "AutomagicTrigger", "MovesPerExpansion", "MovesPerContraction", "InitialMoveCount", "InitiallyExpanded"};
const std::set<std::string> CellKeys = {"IsSpawnpoint",      "IsButterflyEscape",     "IsAccordionCell",
                                        "AllowSwap",         "AlchemyState",          "SpawnSequencerOverride",
                                        "AppendDescriptors", "IfUnlockedDestroyPiece"};
/// The statements that set one key of the board.
const std::map<std::string, std::string> Settings = {{"sequence", "DefaultSpawnSequencer"},
                                                     {"injector", "InjectorSequencer"},
                                                     {"seed", "RandomSeed"},
                                                     {"noscramble", "OverrideNoScrambleList"},
                                                     {"width", "BoardWidthForCamera"},
                                                     {"camerax", "CameraX"},
                                                     {"cameray", "CameraY"},
                                                     {"superboostused", "UberGemUsed"}};

/// The keys of all kinds whose value is the name of a piece, a fixture or a sequence.
const std::set<std::string> ContentKeys = {"PieceType", "FixtureType", "SpawnSequencerOverride",
                                           "DefaultSpawnSequencer", "InjectorSequencer"};

template <class... Args>
[[noreturn]] void Fail(fmt::format_string<Args...> format, Args&&... arguments)
{
    throw std::runtime_error(fmt::format(format, std::forward<Args>(arguments)...));
}

// "b3" becomes row 2 and column 1, as squares count from 0. Nothing here asks whether the picture
// has such a cell: ReadCells does so where one is needed, while conveyor tracks and cloud anchors
// go without.
Square ReadSquare(const std::string& word)
{
    const std::optional<int> row = word.empty() ? std::nullopt : Engine::Numbers::ParseInt(word.substr(1));
    if (!row || word[0] < 'a' || word[0] > 'z') {
        Fail("\"{}\" is not a square such as a1", word);
    }
    return {*row - 1, word[0] - 'a'};
}

/// The rectangle between two corners, from the first toward the second.
Squares Between(Square from, Square to)
{
    // Each loop ends one step past the far corner, so both corners are included, and with equal
    // rows or columns it runs once. Squares come row by row: a1-b2 gives a1, b1, a2, b2, and b2-a1
    // gives the reverse.
    const int down = to.row < from.row ? -1 : 1;
    const int across = to.column < from.column ? -1 : 1;
    Squares squares;
    for (int row = from.row; row != to.row + down; row += down) {
        for (int column = from.column; column != to.column + across; column += across) {
            squares.push_back({row, column});
        }
    }
    return squares;
}

/// "a1", the line or rectangle "a1-c3", or the path "a1-c1-c3".
Squares ReadSquares(Words words)
{
    Squares squares;
    for (const std::string& word : words) {
        const std::vector<std::string> corners = Text::Split(word, '-');
        squares.push_back(ReadSquare(corners.front()));
        for (std::size_t i = 1; i < corners.size(); ++i) {
            const Squares leg = Between(squares.back(), ReadSquare(corners[i]));
            // A leg begins with the square that the last one ended on, so that square is left out.
            // For a1-c1-c3 the legs add b1 and c1, then c2 and c3, which makes five squares with
            // a1.
            squares.insert(squares.end(), leg.begin() + 1, leg.end());
        }
    }
    return squares;
}

/// Takes the first word off if it is this one.
bool Take(Words& words, std::string_view word)
{
    const bool isThere = !words.empty() && words.front() == word;
    words = words.subspan(isThere ? 1 : 0);
    return isThere;
}

std::pair<Words, Words> SplitAtArrow(Words words)
{
    const auto arrow = std::ranges::find(words, ">");
    if (arrow == words.end() || arrow == words.begin() || arrow + 1 == words.end()) {
        Fail("squares are needed on both sides of a >");
    }
    return {Words(words.begin(), arrow), Words(arrow + 1, words.end())};
}

/// Reads a picture line by line.
class PlanReader {
public:
    explicit PlanReader(const ContentNames& content) : content(content) {}

    LevelPlan Read(std::string_view picture)
    {
        std::vector<std::vector<std::string>> lines;
        for (const std::string& line : Text::Split(picture, '\n')) {
            lines.push_back(Text::SplitAny(line.substr(0, line.find('#')), Text::WHITE_SPACE, Text::Empties::Remove));
        }
        // Rows need the legend and links need the rows, wherever the author has put them.
        for (const Pass pass : {Pass::Legend, Pass::Rows, Pass::Statements}) {
            for (std::size_t number = 0; number < lines.size(); ++number) {
                try {
                    ReadLine(pass, lines[number]);
                } catch (const std::exception& failure) {
                    Fail("line {}: {}", number + 1, failure.what());
                }
            }
        }
        if (plan.cells.empty()) {
            Fail("the picture has no cells");
        }
        // This empties the member, so a reader is good for one Read; LevelPlan::Read makes a new
        // one for each call.
        return std::move(plan);
    }

private:
    enum class Pass { Legend, Rows, Statements };
    using Statement = void (PlanReader::*)(Words);

    // The kind of a line follows from its words alone, so it is the same in every pass, and a line
    // with words is handled exactly once.
    void ReadLine(Pass pass, Words words)
    {
        static const std::map<std::string, Statement> links = {{"portal", &PlanReader::ReadPortal},
                                                               {"conveyor", &PlanReader::ReadConveyor},
                                                               {"cloud", &PlanReader::ReadCloud},
                                                               {"hatch", &PlanReader::ReadHatchery}};
        if (words.empty()) {
            return;
        }
        // The equals sign is looked at before the first word, so even "seed = rF" defines a word
        // of the legend and does not set the seed.
        const bool isLegend = words.size() > 1 && words[1] == "=";
        const bool isStatement = links.contains(words[0]) || Settings.contains(words[0]);
        if (pass != (isLegend ? Pass::Legend : isStatement ? Pass::Statements : Pass::Rows)) {
            return;
        }
        if (isLegend) {
            // The meaning is kept as one cell word: "x = rF v" stores "rF:v". It is not examined
            // until a row uses it, so a fault in it is reported at the line of that row.
            legend[words[0]] = Text::Join(words.subspan(2), ":");
        } else if (!isStatement) {
            ReadRow(words);
        } else if (links.contains(words[0])) {
            (this->*links.at(words[0]))(words.subspan(1));
        } else {
            const std::string& key = Settings.at(words[0]);
            const std::string value = Text::Join(words.subspan(1), ",");
            plan.boardKeys[key] = ContentKeys.contains(key) ? Existing(value) : value;
        }
    }

    void ReadRow(Words words)
    {
        if (std::ssize(words) > MOST_COLUMNS) {
            Fail("a row can have {} squares at most", MOST_COLUMNS);
        }
        if (plan.height > 0 && std::ssize(words) != plan.width) {
            Fail("the row has {} squares, and the first has {}", words.size(), plan.width);
        }
        plan.width = static_cast<int>(words.size());
        for (int column = 0; column < plan.width; ++column) {
            if (words[column] != "_") {
                // Indexing creates the cell before its word is read, so "." leaves a cell with
                // nothing in it, while "_" leaves none at all.
                ReadWord(words[column], plan.cells[{plan.height, column}], true);
            }
        }
        ++plan.height;
    }

    // Only words written in a row go through the legend; what the legend or a flag stands for is
    // read with usesLegend off. This keeps definitions from running in circles and lets one reuse
    // a built-in word: with "rF = rF v", an rF in a row is a RedFlameGem on a spawnpoint. Parts
    // apply from left to right, so a later one replaces the same key.
    void ReadWord(const std::string& word, CellPlan& cell, bool usesLegend) const
    {
        for (const std::string& part : Text::Split(word, ':', Text::Empties::Remove)) {
            if (usesLegend && legend.contains(part)) {
                ReadWord(legend.at(part), cell, false);
            } else {
                ReadPart(part, cell);
            }
        }
    }

    // The order of the tests decides: a key with its value comes first, then the fixed words, then
    // gems, cubes and bombs, and only then names of fixtures. The part is never empty, because
    // ReadWord drops empty ones, so substr(1) and part[0] are valid.
    void ReadPart(const std::string& part, CellPlan& cell) const
    {
        const std::string rest = part.substr(1);
        if (const std::size_t equals = part.find('='); equals != std::string::npos) {
            // A colon would end the part, so a value that needs one has a slash.
            SetKey(part.substr(0, equals), Text::Replace(part.substr(equals + 1), "/", ":"), cell);
        } else if (Flags.contains(part)) {
            ReadWord(Flags.at(part), cell, false);
        } else if (part == "hidden") {
            cell.isHidden = true;
        } else if (Colors.contains(part[0]) && GemKinds.contains(rest)) {
            // Existing returns its own argument, here a temporary, so the name has to be stored
            // within this statement.
            cell.piece["PieceType"] = Existing(Colors.at(part[0]) + GemKinds.at(rest));
        } else if (Cubes.contains(part)) {
            cell.piece["PieceType"] = Cubes.at(part);
        } else if (part[0] == 'T' && Engine::Numbers::ParseInt(rest)) {
            // "T15" is a bomb with the DetonationCount 15. The whole piece is replaced here, so
            // piece keys set earlier in the word are lost; those after it stand.
            cell.piece = {{"PieceType", "TimeBomb"}, {"DetonationCount", rest}, {"WarningCount", BOMB_WARNING_COUNT}};
        } else if (std::isupper(static_cast<unsigned char>(part[0])) && part.size() > 2) {
            cell.fixture["FixtureType"] = Existing(part);
        } else if (part != ".") {
            Fail("\"{}\" is no piece, fixture, flag or word of the legend", part);
        }
    }

    const std::string& Existing(const std::string& name) const
    {
        if (!content.empty() && !content.contains(name)) {
            Fail("there is no \"{}\"", name);
        }
        return name;
    }

    // The key alone decides where the value goes, as no key is in two of the sets. Writing to a
    // node that is null makes it an object, so a cell has a piece or fixture only if something was
    // set in it.
    void SetKey(const std::string& key, const std::string& value, CellPlan& cell) const
    {
        if (ContentKeys.contains(key)) {
            Existing(value);
        }
        if (PieceKeys.contains(key)) {
            cell.piece[key] = value;
        } else if (FixtureKeys.contains(key)) {
            cell.fixture[key] = value;
        } else if (CellKeys.contains(key)) {
            cell.keys[key] = value;
        } else {
            Fail("\"{}\" is no key of a cell, piece or fixture", key);
        }
    }

    Squares ReadCells(Words words) const
    {
        const Squares squares = ReadSquares(words);
        for (const Square square : squares) {
            if (!plan.cells.contains(square)) {
                Fail("there is no cell at {}", square.Name());
            }
        }
        if (squares.empty()) {
            Fail("squares are needed");
        }
        return squares;
    }

    /// The squares, which a side may follow.
    Squares MarkPortals(Words words, std::string side, bool isExit)
    {
        if (Sides.contains(words.back())) {
            side = words.back();
            words = words.first(words.size() - 1);
        }
        const Squares squares = ReadCells(words);
        const Engine::Json mark = {{"Direction", Sides.at(side)}, {"IsDestination", Text::FromBool(isExit)}};
        for (const Square square : squares) {
            Engine::Json& portal = plan.cells.at(square).portal;
            // The same mark again is allowed, so several statements can share an entrance or an
            // exit. A square cannot be both, because IsDestination would differ.
            if (!portal.is_null() && portal != mark) {
                Fail("{} has another portal already", square.Name());
            }
            portal = mark;
        }
        return squares;
    }

    void ReadPortal(Words words)
    {
        const auto [before, after] = SplitAtArrow(words);
        const Squares entrances = MarkPortals(before, "down", false);
        const Squares exits = MarkPortals(after, "up", true);
        for (std::size_t i = 0; i < exits.size(); ++i) {
            // With equal counts the squares pair up in order: "portal a5 b5 > a1 b1" feeds a1 from
            // a5 and b1 from b5. Otherwise each exit gets every entrance, as c1 does in "portal a5
            // b5 > c1".
            const Squares feeders = entrances.size() == exits.size() ? Squares{entrances[i]} : entrances;
            std::ranges::copy(feeders, std::back_inserter(plan.cells.at(exits[i]).entrances));
        }
    }

    void ReadConveyor(Words words)
    {
        ConveyorPlan& conveyor = plan.conveyors.emplace_back();
        conveyor.isGlacier = Take(words, "glacier");
        if (Take(words, "layer")) {
            const std::optional<int> layer = words.empty() ? std::nullopt : Engine::Numbers::ParseInt(words.front());
            if (!layer) {
                Fail("\"layer\" needs a number");
            }
            conveyor.layer = *layer;
            words = words.subspan(1);
        }
        conveyor.track = ReadSquares(words);
        const std::set<Square> distinct(conveyor.track.begin(), conveyor.track.end());
        // A set drops repeats, so unequal sizes mean that some square comes twice. A loop is
        // written as a1-c1-c3-a3-a2, eight squares; ending it with a1 would make nine, of which
        // eight are distinct.
        if (distinct.size() < 2 || distinct.size() != conveyor.track.size()) {
            Fail("a conveyor needs two squares or more, each once; it closes by itself");
        }
        for (const Square square : conveyor.track) {
            if (!conveyed.insert(square).second) {
                Fail("{} lies on another conveyor already", square.Name());
            }
        }
    }

    void ReadCloud(Words words)
    {
        const auto [cells, anchors] = SplitAtArrow(words);
        CloudPlan& cloud = plan.clouds.emplace_back();
        cloud.cells = ReadCells(cells);
        cloud.anchors = ReadSquares(anchors);
        // The first cell's own square must lead the list and be in it once, whether or not the
        // author named it. For "cloud b2 b3 > a2 b2 c2" the anchors become b2, a2, c2.
        std::erase(cloud.anchors, cloud.cells.front());
        cloud.anchors.insert(cloud.anchors.begin(), cloud.cells.front());
    }

    void ReadHatchery(Words words)
    {
        HatcheryPlan& hatchery = plan.hatcheries.emplace_back();
        hatchery.ignoresColor = Take(words, "anycolor");
        if (words.empty()) {
            Fail("a sequence and squares are needed");
        }
        hatchery.sequence = Existing(words.front());
        hatchery.cells = ReadCells(words.subspan(1));
    }

    const ContentNames& content;
    LevelPlan plan;
    std::map<std::string, std::string> legend;
    /// The squares of every conveyor so far.
    std::set<Square> conveyed;
};

} // namespace

std::string Square::Name() const
{
    // The reverse of ReadSquare: row 2 and column 1 give "b3".
    return fmt::format("{}{}", static_cast<char>('a' + column), row + 1);
}

LevelPlan LevelPlan::Read(std::string_view picture, const ContentNames& content)
{
    return PlanReader(content).Read(picture);
}

} // namespace LevelPictures
