/*
 * Makes the properties of the current board scene reachable from anywhere through one static
 * handle, and answers lookups by device class and by descriptor. The handle is set when the
 * component is created, and the likely art is warmed right after. The lookups by descriptor share
 * one search, which hands back a default pair when nothing fits.
 */
#include "board/view/BoardProperties.h"

#include "app/App.h"
#include "app/platform/HardwareDevice.h"
#include "app/platform/IPlatform.h"
#include "engine/render/Graphics.h"
#include "engine/scene/SceneObject.h"

namespace Tessarine::View {

namespace {

// A static inside a function is built at first use, so it does not depend on the order in which
// other statics are initialised.
Engine::Handle<BoardProperties>& CurrentProperties()
{
    static Engine::Handle<BoardProperties> properties;
    return properties;
}

/// An empty pair when the descriptor has none.
template <class Pair>
Pair LastPairOf(const std::vector<Pair>& pairs, const Descriptor* descriptor)
{
    // Searches from the back, so that a later entry overrides an earlier one: with red and then
    // green listed for one descriptor, green is found.
    const auto found = std::find_if(pairs.rbegin(), pairs.rend(),
                                    [descriptor](const Pair& pair) { return pair.TheDescriptor == descriptor; });
    // Null is turned away explicitly, since an entry whose descriptor was left unset would
    // otherwise match it.
    return descriptor && found != pairs.rend() ? *found : Pair();
}

} // namespace

Engine::Handle<BoardProperties> BoardProperties::Instance()
{
    return CurrentProperties();
}

bool BoardProperties::IsHighDetail()
{
    return App::Platform().HardwareDevice().PerfCaps() == Platform::HardwareDevice::DeviceCaps::High;
}

// A device of the high class gets the full effect even when a low one is given.
ObjectHandle BoardProperties::ForDevice(ObjectHandle full, ObjectHandle low)
{
    return low && !IsHighDetail() ? low : full;
}

void BoardProperties::OnCreate()
{
    // A component created later takes the place of an earlier one.
    CurrentProperties() = this;
    WarmArt();
}

// The art of what the first moves are likely to show, so that none of it is rasterised in mid-cascade.
void BoardProperties::WarmArt()
{
    std::vector<ObjectHandle> likely = {FlameEffect,
                                        StarEffect,
                                        HyperCubeEffect,
                                        FlameGemCreationEffect,
                                        StarGemCreationEffect,
                                        HyperCubeCreationEffect,
                                        FlameGemDetonationEffect,
                                        StarGemDetonationEffect,
                                        HyperCubeDetonationEffect,
                                        HintPrefab};
    for (const DescriptorGemPair& gem : DescriptorBaseGems) {
        likely.push_back(gem.ThePrefab);
    }
    for (const ObjectHandle& art : likely) {
        // Templates may be left unset, and an empty handle must not be dereferenced.
        if (art) {
            Engine::Graphics::Instance().Warm(*art);
        }
    }
}

// The pair found is a temporary copy, so the colour has to be returned by value.
Engine::Color BoardProperties::ColorFromDescriptor(const Descriptor* descriptor) const
{
    return LastPairOf(DescriptorColors, descriptor).TheColor;
}

ObjectHandle BoardProperties::BaseGemPrefabFromDescriptor(const Descriptor* descriptor) const
{
    return LastPairOf(DescriptorBaseGems, descriptor).ThePrefab;
}

const Model::PieceDefinition* BoardProperties::ButterflyPrefabFromDescriptor(const Descriptor* descriptor) const
{
    return LastPairOf(DescriptorButterflyGems, descriptor).ThePrefab;
}

} // namespace Tessarine::View
