/*
 * Pins down how described objects turn into JSON and back, in the plain object form and in the
 * marked form. Written and Read wrap the two directions of the parser, and each test feeds them
 * the small types declared here, whose Describe functions name the fields. The expected texts fix
 * key order, number formats and the treatment of hidden or computed members, so changing any of
 * these breaks the format of existing data.
 */
#include "profile/save/ObjectParser.h"

#include "engine/core/Json.h"
#include "engine/time/Clock.h"
#include "profile/save/PersistableValues.h"
#include "support/engine/EngineTest.h"

namespace {

using namespace Tessarine::Persistence;
using Engine::DateTime;
using Varnok::ObjectParser;
using Form = ObjectParser::Form;

struct Sample {
    static void Describe(Engine::Fields<Sample>& fields)
    {
        // Computed and without a setter, so it appears only in the object form and is ignored on
        // reading. Though registered first, it is written after the stored fields.
        fields.Property("Twice", [](const Sample& sample) { return 2 * sample.count; });
        fields.Add("count", &Sample::count);
        fields.Add("ratio", &Sample::ratio);
        fields.Add("date", &Sample::date);
        fields.Add("maybe", &Sample::maybe);
        fields.Add("names", &Sample::names);
        fields.Add("stock", &Sample::stock);
        // Private fields are left out of the object form and kept in the marked one.
        fields.Add("secret", &Sample::secret).Private();
    }

    int count = 5;
    float ratio = 0.1f;
    DateTime date;
    std::optional<int> maybe;
    std::vector<std::string> names;
    PersistableIntDictionary stock;
    PersistableNullableInt secret;
};

struct Link {
    static void Describe(Engine::Fields<Link>& fields) { fields.Add("next", &Link::next); }

    std::unique_ptr<Link> next;
};

std::string Written(auto& object, Form form = Form::Object)
{
    return Engine::ToText(ObjectParser::toJsonDictionary(Engine::RefTo(&object), form));
}

// Fills a fresh Sample, so keys absent from the text keep the initial values of its members.
// Parser exceptions pass through to the caller.
Sample Read(std::string_view text, Form form = Form::Object)
{
    Sample sample;
    ObjectParser::setObjectFieldsFromJsonDictionary(Engine::RefTo(&sample), Engine::ParseJson(text), form);
    return sample;
}

using ObjectParserTest = Testing::EngineTest;

TEST_F(ObjectParserTest, WritesBothFormsAndReadsThemBack)
{
    Engine::Clock::SetZoneOffset(Engine::TimeSpan::FromHours(2));
    Sample sample;
    // Dates are written as UTC ticks: 02:00 local time at an offset of two hours is midnight UTC,
    // 621355968000000000, plus the one tick added. That number is too large for a double to hold
    // exactly, so the last digit shows that it stays an integer.
    sample.date = DateTime(1970, 1, 1, 2, 0, 0, Engine::DateTimeKind::Local).AddTicks(1);
    sample.names = {"x"};
    // The keys are deliberately out of alphabetical order, since both forms must keep the order of
    // insertion.
    sample.stock = {{"b", 1}, {"a", 2}};
    // Zero has to stay distinct from no value, hence HasValue in the marked text.
    sample.secret = 0;

    const std::string shared =
        R"({"count":5,"ratio":0.1,"date":621355968000000001,"maybe":null,"names":["x"],"stock":)";
    EXPECT_EQ(Written(sample), shared + R"({"b":1,"a":2},"Twice":10})");
    EXPECT_EQ(Written(sample, Form::Marked),
              shared +
                  R"({"DictionaryKeys":["b","a"],"DictionaryValues":[1,2]},"secret":{"HasValue":true,"Value":0}})");
    for (const Form form : {Form::Object, Form::Marked}) {
        Sample copy = Read(Written(sample, form), form);
        // Compares texts because Sample has no equality operator. In the object form this says
        // nothing about the secret, which neither text contains.
        EXPECT_EQ(Written(copy, form), Written(sample, form));
    }
}

TEST_F(ObjectParserTest, ConvertsWhatItCanAndKeepsWhatIsAbsent)
{
    // Whole numbers become fractions, numeric text becomes a number, and a null or a number in a
    // list becomes text. Null is accepted for the dictionary, and unknown keys are skipped.
    const Sample sample = Read(R"({"ratio":2,"maybe":"7","names":[null,3],"stock":null,"Twice":1,"unknown":{}})");
    EXPECT_EQ(sample.count, 5);
    EXPECT_EQ(sample.ratio, 2);
    EXPECT_EQ(sample.maybe, 7);
    EXPECT_THAT(sample.names, testing::ElementsAre("", "3"));
}

TEST_F(ObjectParserTest, RefusesWhatDoesNotFit)
{
    // 2147483648 is one more than an int can hold. Null, fine for an optional or a dictionary, is
    // refused for a plain int.
    for (const char* text : {"[]", R"({"count":2147483648})", R"({"count":"many"})", R"({"count":null})",
                             R"({"count":[]})", R"({"names":{}})", R"({"stock":[]})", R"({"date":"today"})"}) {
        EXPECT_ANY_THROW(Read(text)) << text;
    }
    // The marked form pairs keys and values by position, so unequal lengths are refused, and so is
    // a repeated key.
    EXPECT_ANY_THROW(Read(R"({"stock":{"DictionaryKeys":["a","b"],"DictionaryValues":[1]}})", Form::Marked));
    EXPECT_ANY_THROW(Read(R"({"stock":{"DictionaryKeys":["a","a"],"DictionaryValues":[1,2]}})", Form::Marked));
}

TEST_F(ObjectParserTest, WritesSevenNestedObjectsButNotEight)
{
    Link top;
    Link* last = &top;
    for (int level = 0; level < 7; ++level) {
        // Each link owns the next, and last only borrows the deepest one so that the chain can be
        // extended after the loop.
        last = (last->next = std::make_unique<Link>()).get();
    }
    EXPECT_NO_THROW(Written(top));
    last->next = std::make_unique<Link>();
    EXPECT_THAT([&] { Written(top); },
                testing::ThrowsMessage<std::invalid_argument>(testing::HasSubstr("nesting level of 15")));
}

} // namespace
