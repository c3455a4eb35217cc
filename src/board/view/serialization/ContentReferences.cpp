/*
 * Walks a parsed level from the root down and gathers the content items that it names, grouped by
 * item type. A table says which keys name content and which map each belongs to. Names are
 * gathered as written and are not looked up, so an unknown one is listed too.
 */
#include "board/view/serialization/ContentReferences.h"

#include "board/view/serialization/LevelNode.h"
#include "engine/core/Json.h"

namespace Tessarine::Serialization {

namespace {

/// A key of the level file whose value names content.
struct ContentKey {
    const char* key;
    const char* mapName;
    const char* itemTypeName;
    const char* accessorPrefix = "";
};

// Rows with the same item type share one entry in the result. The last column is put before each
// name, so a descriptor "Red" is listed as "dRed".
constexpr ContentKey CONTENT_KEYS[] = {
    {"DefaultSpawnSequencer", "SpawnPaletteSequences", "SpawnPaletteSequence"},
    {"SpawnSequencerOverride", "SpawnPaletteSequences", "SpawnPaletteSequence"},
    {"SpawnSequencer", "SpawnPaletteSequences", "SpawnPaletteSequence"},
    {"InjectorSequencer", "SpawnInjectorSequences", "SpawnInjectorSequence"},
    {"OverrideNoScrambleList", "Descriptors", "Descriptor", "d"},
    {"AppendDescriptors", "Descriptors", "Descriptor", "d"},
};

void AddOnce(ContentItemReferences& references, const ContentKey& content, const std::string& itemName)
{
    // Indexing creates the entry at the first name of a type; later names find it and set the same
    // map and type again.
    ContentItemReferenceType& reference = references[content.itemTypeName];
    reference.mapName = content.mapName;
    reference.itemTypeName = content.itemTypeName;
    if (std::ranges::count(reference.itemNames, itemName) == 0) {
        reference.itemNames.push_back(itemName);
    }
}

void Collect(const LevelNode& node, ContentItemReferences& references)
{
    for (const ContentKey& content : CONTENT_KEYS) {
        // Keys that hold a single name are read as lists too, and give a list of one.
        for (const std::string& key : node.Optional<std::vector<std::string>>(content.key, {})) {
            AddOnce(references, content, content.accessorPrefix + key);
        }
    }
    for (const LevelNode& child : node.Children()) {
        Collect(child, references);
    }
}

} // namespace

ContentItemReferences ExtractContentItemReferencesFromLevel(const std::string& levelJSON)
{
    // The nodes only point into this document, so it has to live until `Collect` returns.
    const Engine::Json document = Engine::ParseJson(levelJSON);
    ContentItemReferences references;
    Collect(LevelNode(document, "the root"), references);
    return references;
}

} // namespace Tessarine::Serialization
