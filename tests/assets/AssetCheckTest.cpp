// Loads everything that ships, so that a misspelt name in the data fails here instead of in front of a player.

#include <regex>
#include <set>

#include "app/App.h"
#include "app/localization/AutomatedLocalizationStringProcessor.h"
#include "app/localization/ILocalizer.h"
#include "assets/ShippedAssetsTest.h"
#include "engine/animation/Animator.h"
#include "engine/assets/Resources.h"
#include "engine/scene/Binding.h"
#include "engine/scene/Template.h"

namespace Tessarine {
namespace {

using namespace Engine;

class AssetCheck : public Testing::ShippedAssetsTest {
protected:
    /// The templates that others start from. They may leave methods for those others to supply.
    std::set<std::string> BaseTemplates() const
    {
        // The raw string has its own delimiter because the pattern contains a closing bracket
        // followed by a quote, which would end a plain one. The files are searched as text, so a
        // base is found where exactly one space follows the colon.
        const std::regex from(R"re("from": "([^"]+)")re");
        std::set<std::string> names;
        for (const AssetLibrary* library : libraries) {
            for (const AssetFile* file : library->FilesEndingIn(".json")) {
                const std::string text = file->read();
                // Takes the first group of each match, so "from": "DialogFrame" gives DialogFrame.
                // The iterators point into text, which is why it is held in a variable.
                names.insert(std::sregex_token_iterator(text.begin(), text.end(), from, 1), {});
            }
        }
        return names;
    }
};

/// The parser keeps the last of two members with one name, and says nothing.
std::vector<std::string> NamesThatStandTwice(const std::string& text)
{
    using Event = Json::parse_event_t;
    std::vector<std::string> repeated;
    // One set of names for each object that is still open, innermost last, since a name may return
    // in another object.
    std::vector<std::set<std::string>> open;
    const auto look = [&](int, Event event, const Json& parsed) {
        if (event == Event::object_start) {
            open.emplace_back();
        } else if (event == Event::object_end) {
            open.pop_back();
        } else if (event == Event::key && !open.back().insert(parsed.get<std::string>()).second) {
            repeated.push_back(parsed.get<std::string>());
        }
        // Returning false would make the parser discard what it has just read.
        return true;
    };
    EXPECT_NO_THROW(std::ignore = Json::parse(text, look));
    return repeated;
}

void CheckBindings(Component& component)
{
    for (const BoundField& field : component.Type().AllFields(component.AsValue().data)) {
        if (field->Type().Id() != typeid(Binding)) {
            continue;
        }
        field.View([&](ValueRef value) {
            const auto& binding = *static_cast<const Binding*>(value.data);
            // An unset binding passes. One that is set must find a receiver, starting from the
            // object that holds the component.
            EXPECT_TRUE(!binding || binding.FindReceiver(component.Owner()))
                << component.Owner().Path() << " calls " << binding.method << ", which nobody has";
        });
    }
}

void CheckStringIds(const SceneObject& root)
{
    // Hidden parts are included, as they may be shown later.
    for (const auto& text : root.FindAllInChildren<AutomatedLocalizationStringProcessor>(Inactive::Include)) {
        EXPECT_TRUE(text->stringID.empty() || App::Localizer().HasString(text->stringID))
            << text->Owner().Path() << " shows the unknown string " << text->stringID;
    }
}

void CheckCallsAndTracks(const SceneObject& root)
{
    for (const auto& component : root.FindAllInChildren<Component>(Inactive::Include)) {
        CheckBindings(*component);
        if (const auto animator = component.As<Animator>()) {
            EXPECT_THAT(animator->FindProblems(), testing::IsEmpty()) << animator->Owner().Path();
        }
    }
}

TEST_F(AssetCheck, EverythingLoadsAndNamesOnlyWhatExists)
{
    // Gathered from all the libraries before the first is checked, because a template in one may
    // start from a template in another.
    const std::set<std::string> bases = BaseTemplates();
    for (AssetLibrary* library : libraries) {
        library->CheckAll();
        for (const Template* loaded : library->LoadAll<Template>()) {
            CheckStringIds(*loaded->Root());
            // Texts are checked in base templates as well. Calls and animator tracks are checked
            // in the templates that nothing else starts from.
            if (!bases.contains(loaded->Name())) {
                CheckCallsAndTracks(*loaded->Root());
            }
        }
    }
}

TEST(JsonFiles, NoObjectHasANameTwice)
{
    // Tries the finder itself first. The b inside the list and the b of the outermost object each
    // belong to a set of their own, so just the second b directly within a is reported.
    EXPECT_THAT(NamesThatStandTwice(R"({"a": {"b": 1, "c": [{"b": 2}], "b": 3}, "b": 4})"), testing::ElementsAre("b"));
    for (const std::string& path : Files::ListRecursive(Files::ProgramDirectory() + "/../assets")) {
        if (path.ends_with(".json")) {
            EXPECT_THAT(NamesThatStandTwice(Files::Read(path).value()), testing::IsEmpty()) << path;
        }
    }
}

} // namespace
} // namespace Tessarine
