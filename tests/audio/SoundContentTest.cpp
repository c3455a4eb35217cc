#include "AudioTest.h"

#include "engine/assets/Resources.h"
#include "engine/util/Text.h"
#include "support/engine/Recording.h"

#include <regex>
#include <set>

namespace Kestro::Audio {
namespace {

using Engine::Score;
using Engine::SoundBank;

class SoundContentTest : public Testing::EngineTest {
protected:
    SoundContentTest()
    {
        banks.LoadAll();
    }

    void ExpectKnownInstruments(const Score& score, const std::string& name) const
    {
        for (const std::string& instrument : score.instruments) {
            EXPECT_TRUE(banks.FindInstrument(instrument)) << name << " is played on " << instrument;
        }
    }

    Engine::LoadedBanks banks;
};

TEST_F(SoundContentTest, EveryEventHasARecipeAndEveryRecipeAnEvent)
{
    std::set<const Engine::SoundRecipe*> used;
    for (const AudioEvent* event : AudioEventList::All()) {
        const Engine::SoundRecipe* recipe = banks.FindRecipe(std::string(event->Name()));
        EXPECT_TRUE(recipe) << event->Name();
        used.insert(recipe);
    }
    for (const Engine::AssetFile* file : Engine::Resources::Library().FilesEndingIn(SoundBank::FILE_SUFFIX)) {
        const SoundBank& bank = Engine::Resources::Get<SoundBank>(file->Stem());
        for (const Engine::SoundRecipe& recipe : bank.recipes) {
            EXPECT_TRUE(used.contains(&recipe)) << recipe.name;
            EXPECT_TRUE(recipe.music.empty() || banks.FindPiece(recipe.music)) << recipe.name;
            ExpectKnownInstruments(recipe.effect, recipe.name);
        }
        for (const auto& [name, piece] : bank.pieces) {
            ExpectKnownInstruments(*piece, name);
        }
    }
}

TEST_F(SoundContentTest, AssetsNameOnlyEventsThatExist)
{
    const std::regex eventName(R"re("((?:Cue_)?(?:Play|PLAY)_\w+)")re");
    for (const Engine::AssetFile* file : Engine::Resources::Library().FilesEndingIn(".json")) {
        const std::string text = file->read();
        for (std::sregex_token_iterator name(text.begin(), text.end(), eventName, 1), end; name != end; ++name) {
            const std::string event = Engine::Text::ToUpper(Engine::Text::Replace(name->str(), "Cue_", ""));
            EXPECT_TRUE(AudioEventTools::ContainsEvent(event)) << file->path << " names " << *name;
        }
    }
}

TEST_F(AudioTest, SwapsAndCascadesStandOutFromTheLevelsMusicWithoutClipping)
{
    options.soundPath = Testing::ScratchDirectory() + "/level.wav";
    Start();
    Sound().PlaySoundEvent(AudioEventList::PLAY_LEVELLOADED_GAMEPLAY_DEFAULT);
    StepSeconds(3);
    constexpr int MOVES = 4;
    for (int move = 0; move < MOVES; ++move) {
        Sound().OnSwap(true, {});
        StepSeconds(1);
        Sound().PlayCascadeEvent();
        StepSeconds(1);
    }
    player.Terminate();

    const Testing::Recording recording(options.soundPath);
    const double firstSwap = recording.Seconds() - 2 * MOVES;
    const double music = recording.Loudness(firstSwap - 1.5, firstSwap);
    EXPECT_GT(music, 0.01);
    for (double time = firstSwap; time < recording.Seconds() - 0.5; ++time) {
        EXPECT_GT(recording.Loudness(time, time + 0.25), 1.4 * music) << time - firstSwap;
    }
    EXPECT_LT(recording.Peak(), 0.9);
}

} // namespace
} // namespace Kestro::Audio
