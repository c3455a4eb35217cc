#pragma once

#include "board/view/ViewBoard.h"
#include "support/GameTest.h"

namespace Testing {

/// A level in the running game, drawn as a picture (docs/authoring.md, "A level").
///
///     TEST_F(CrystalTest, BreaksUnderAMatch)
///     {
///         Play(R"(
///             r r:Crystal1 b
///             g b          r
///         )");
///         Swap("c2", "c1");
///         EXPECT_FALSE(Cell("b1")->Fixture);
class LevelTest : public GameTest {
protected:
    /// The level that pictures are played as. Its goal is out of reach and its moves are plenty, until a test says
    /// otherwise before it plays.
    Tessarine::LevelDescription& Level();
    /// As a campaign's table has them: `SetRules({"CollectRed:3"}, {"Moves:1"})`.
    void SetRules(const std::vector<std::string>& goals, const std::vector<std::string>& limits);

    /// Boots if need be, enters the level, and steps until it has been uncovered and is at rest.
    void Play(std::string_view picture);
    /// Only goes as far as the board scene, whatever becomes of the file there.
    void LoadLevelFile(std::string levelFile);

    static Tessarine::View::ViewBoard& Board();
    /// The cell that now stands on a square of the picture; false where there is none.
    Tessarine::View::CellHandle Cell(std::string_view square) const;
    /// Where that cell's middle shows, for the finger.
    Engine::Vec2 ScreenPointOf(std::string_view square) const;

    /// Submits the swap and settles.
    void Swap(std::string_view from, std::string_view to);
    /// Steps until the board is at rest. Fails the test if it never is, or if a view is then not where its model is.
    static void Settle(double maxSeconds = 60);

private:
    Tessarine::LevelDescription* level = nullptr;
    /// The grid position of a1.
    glm::ivec2 origin{};
};

} // namespace Testing
