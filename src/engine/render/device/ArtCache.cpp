#include "engine/render/device/ArtCache.h"

#include "engine/platform/Screen.h"
#include "engine/render/Texture.h"
#include "engine/render/device/GraphicsDevice.h"

#include <bit>
#include <cmath>
#include <ranges>

namespace Engine {

namespace {

constexpr float LEVELS_PER_OCTAVE = 2;
/// Small art and text get spare pixels, which keep them sharp between the screen's pixels; large art cannot afford it.
constexpr float OVERSAMPLING = 1.45f;
constexpr float LARGEST_OVERSAMPLED_AREA = 256 * 256;
constexpr float SMALLEST_SIDE = 8;
constexpr float GREATEST_ZOOM = 3;

constexpr int REFINEMENTS_PER_FRAME = 2;
/// For drawing texts, awaiting art and putting both on the device. What is not done by then waits for the next frame.
constexpr std::chrono::milliseconds TIME_PER_FRAME{6};
/// How often a level must be missed before it is made, when what stands in for it is not visibly blurred.
constexpr int PATIENCE = 12;

constexpr int REDRAWING_INTERVAL = 60;

constexpr int SWEEP_INTERVAL = 10;
constexpr int MISS_COUNTING_INTERVAL = 60;
constexpr int FRAMES_KEPT_TEXT = 180;
/// The textures' budget, in pixels for each pixel of the screen: room for the fullest scene.
constexpr float BUDGET_IN_SCREENS = 11;
constexpr float SMALLEST_BUDGETED_SCREEN = 540 * 960;
/// A texture that is busier than this is kept even beyond the budget: it would only be made again at once.
constexpr float BUSIEST_SHARE_GIVEN_UP = 0.1f;
constexpr float FRAMES_TO_HALF_WORTH = 120;

float AreaOf(Vec2 size)
{
    return size.x * size.y;
}

float LevelOf(float scale)
{
    return LEVELS_PER_OCTAVE * std::log2(scale);
}

float ScaleOf(int level)
{
    return std::exp2(static_cast<float>(level) / LEVELS_PER_OCTAVE);
}

bool IsArt(const Picture& picture)
{
    const Picture::Kind kind = picture.PictureKind();
    return kind == Picture::Kind::Art || kind == Picture::Kind::SoftArt;
}

glm::ivec2 SizeAt(int level, const Picture& picture)
{
    return glm::max(glm::ivec2(glm::round(picture.Size() * ScaleOf(level))), 1);
}

/// Software OpenGL compiles its shaders once more, which takes a frame, for textures whose width, height or both are
/// powers of two. So no side is one.
glm::ivec2 BitmapSizeAt(int level, const Picture& picture)
{
    const auto avoidPower = [](int side) {
        return std::has_single_bit(static_cast<unsigned>(side)) ? std::max(side - 1, 3) : side;
    };
    const glm::ivec2 size = SizeAt(level, picture);
    return {avoidPower(size.x), avoidPower(size.y)};
}

/// The least level that is large enough, or else the largest.
template <class Rasters>
int NearestLevel(const Rasters& rasterByLevel, int wanted)
{
    const auto larger = rasterByLevel.lower_bound(wanted);
    return larger != rasterByLevel.end() ? larger->first : rasterByLevel.rbegin()->first;
}

} // namespace

ArtCache::ArtCache(GraphicsDevice& device, PlayDrawing playDrawing)
    : device(device), playDrawing(std::move(playDrawing)), atlas(device)
{
}

ArtCache::~ArtCache() = default;

void ArtCache::BeginFrame(Quality frameQuality)
{
    quality = frameQuality;
    refinementsLeft = REFINEMENTS_PER_FRAME;
    isWaitingForArt = false;
    timeSpent = {};
    AcceptDeliveries();
    if (++frame % SWEEP_INTERVAL == 0) {
        Sweep();
        KeepWithinBudget();
    }
}

TextureRegion ArtCache::Find(const Picture& picture, float detail, bool grey)
{
    const std::uint64_t key = picture.Id() * 2 + grey;
    Entry& entry = entries[key];
    if (entry.rasterByLevel.empty()) {
        entry.picture = picture.weak_from_this();
    }
    int level = ChooseLevel(entry, picture, LevelFor(picture, detail));
    if (quality == Quality::Smooth && !entry.rasterByLevel.contains(level) && IsForWorkshop(key, picture)) {
        OrderRaster(key, picture, level);
        if (entry.rasterByLevel.empty()) {
            isWaitingForArt = true;
            return {};
        }
        level = NearestLevel(entry.rasterByLevel, level);
    }
    Raster& raster = entry.rasterByLevel[level];
    if (!raster.region.texture || raster.revision != picture.Revision() || MayBeLost(raster, picture)) {
        Fill(raster, picture, level, grey);
    }
    raster.lastUsed = frame;
    return raster.region;
}

void ArtCache::AwaitArt()
{
    const Clock::time_point start = Clock::now();
    for (const Order& order : orders) {
        order.bitmap.wait_until(start + TIME_PER_FRAME - timeSpent);
    }
    timeSpent += Clock::now() - start;
    AcceptDeliveries();
    isWaitingForArt = false;
}

void ArtCache::Warm(const Picture& picture)
{
    const auto entry = entries.find(picture.Id() * 2);
    if (entry != entries.end() && !entry->second.rasterByLevel.empty()) {
        return;
    }
    const float detail = Screen::Instance().DesignScale();
    if (IsArt(picture)) {
        OrderRaster(picture.Id() * 2, picture, LevelFor(picture, detail));
    } else {
        Find(picture, detail, false);
    }
}

int ArtCache::LevelFor(const Picture& picture, float detail) const
{
    constexpr float ROUNDING_SLACK = 0.05f;
    const Picture::Kind kind = picture.PictureKind();
    const Vec2 size = picture.Size();
    const bool isSmall = AreaOf(size) * detail * detail <= LARGEST_OVERSAMPLED_AREA;
    const bool hasEdges = kind == Picture::Kind::Text || (kind == Picture::Kind::Art && isSmall);
    const bool canGrow = kind != Picture::Kind::SoftArt && kind != Picture::Kind::Pixels;

    const float longest = std::max(size.x, size.y);
    const float wanted = std::max(SMALLEST_SIDE / longest, hasEdges ? detail * OVERSAMPLING : detail);
    const float highest = std::floor(LevelOf(LargestSideFor(longest) / longest));
    const float level = std::min(std::ceil(LevelOf(wanted) - ROUNDING_SLACK), highest);
    // Shrinking would blur the rows of a texture that is one pixel wide, such as a gradient.
    const bool keepsSize = kind == Picture::Kind::Pixels && std::min(size.x, size.y) < SMALLEST_SIDE;
    return static_cast<int>(std::min(keepsSize ? highest : level, canGrow ? highest : 0.0f));
}

/// A spark that swells to fill the screen for a moment is not worth a raster of that size.
float ArtCache::LargestSideFor(float designSide) const
{
    const Screen& screen = Screen::Instance();
    const float useful = std::max(screen.Size().y, designSide * screen.DesignScale() * GREATEST_ZOOM);
    return std::min(useful, static_cast<float>(device.LargestTextureSide()));
}

int ArtCache::ChooseLevel(Entry& entry, const Picture& picture, int wanted)
{
    if (quality == Quality::Exact || entry.rasterByLevel.contains(wanted)) {
        return wanted;
    }
    if (entry.rasterByLevel.empty()) {
        // What first shows small is usually popping up, and about to be wanted at its design size.
        return std::max(wanted, LevelFor(picture, Screen::Instance().DesignScale()));
    }
    const int nearest = NearestLevel(entry.rasterByLevel, wanted);
    const bool isBlurred = nearest < wanted - 1;
    const bool isOverdue = ++entry.missesByLevel[wanted] >= PATIENCE;
    if ((isBlurred || isOverdue) && refinementsLeft > 0) {
        --refinementsLeft;
        return wanted;
    }
    return nearest;
}

/// A text is drawn at once while the frame has time, so that one that changes in each frame never has to wait.
bool ArtCache::IsForWorkshop(std::uint64_t key, const Picture& picture) const
{
    const bool isText = picture.PictureKind() == Picture::Kind::Text;
    return IsArt(picture) || (isText && (timeSpent >= TIME_PER_FRAME || IsOnOrder(key)));
}

bool ArtCache::IsOnOrder(std::uint64_t key) const
{
    return std::ranges::find(orders, key, &Order::key) != orders.end();
}

/// One at a time for each picture.
void ArtCache::OrderRaster(std::uint64_t key, const Picture& picture, int level)
{
    if (!IsOnOrder(key)) {
        std::future<Bitmap> bitmap = workshop.Order(picture, BitmapSizeAt(level, picture));
        orders.push_back({key, picture.shared_from_this(), level, std::move(bitmap)});
    }
}

void ArtCache::AcceptDeliveries()
{
    const auto isReady = [](const Order& order) {
        return order.bitmap.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
    };
    while (timeSpent < TIME_PER_FRAME) {
        const auto delivered = std::ranges::find_if(orders, isReady);
        if (delivered == orders.end()) {
            break;
        }
        const Clock::time_point start = Clock::now();
        Order order = std::move(*delivered);
        orders.erase(delivered);
        Accept(std::move(order));
        timeSpent += Clock::now() - start;
    }
}

void ArtCache::Accept(Order order)
{
    Entry& entry = entries[order.key];
    entry.picture = order.picture;
    Raster& raster = entry.rasterByLevel[order.level];
    Store(raster, *order.picture, order.bitmap.get(), order.key % 2 == 1);
    raster.lastUsed = frame;
    // At once, so that the next page of the atlas is one that was given up.
    KeepWithinBudget();
}

/// While the machine sleeps, some graphics drivers lose what was drawn into a texture, and tell nobody.
bool ArtCache::MayBeLost(const Raster& raster, const Picture& picture) const
{
    return picture.PictureKind() == Picture::Kind::Target && frame - raster.lastDrawnInto >= REDRAWING_INTERVAL;
}

void ArtCache::Fill(Raster& raster, const Picture& picture, int level, bool grey)
{
    if (picture.PictureKind() != Picture::Kind::Target) {
        const Clock::time_point start = Clock::now();
        const glm::ivec2 size = BitmapSizeAt(level, picture);
        Store(raster, picture, picture.Rasterise(size.x, size.y), grey);
        timeSpent += Clock::now() - start;
        return;
    }
    if (!raster.ownTexture) {
        raster.ownTexture =
            std::make_unique<DeviceTexture>(device, SizeAt(level, picture), DeviceTexture::Use::DrawInto);
        raster.region = {raster.ownTexture.get()};
    }
    const bool wasWaiting = std::exchange(isWaitingForArt, false);
    const DrawList* drawing = static_cast<const RenderTexture&>(picture).Drawing();
    playDrawing(drawing ? *drawing : DrawList(), *raster.ownTexture, ScaleOf(level));
    // If art for a drawing that is already there has been given up, the old one stays until that art is back.
    const bool canStay = raster.revision == picture.Revision();
    if (!isWaitingForArt) {
        raster.revision = picture.Revision();
        raster.lastDrawnInto = frame;
    }
    isWaitingForArt = wasWaiting || (isWaitingForArt && !canStay);
}

void ArtCache::Store(Raster& raster, const Picture& picture, Bitmap bitmap, bool grey)
{
    if (grey) {
        bitmap.Desaturate();
    }
    raster.revision = picture.Revision();
    if (IsArt(picture) && std::max(bitmap.Width(), bitmap.Height()) <= Atlas::LARGEST_SIDE) {
        raster.region = atlas.Add(bitmap);
        return;
    }
    if (!raster.ownTexture) {
        const glm::ivec2 size(bitmap.Width(), bitmap.Height());
        raster.ownTexture = std::make_unique<DeviceTexture>(device, size, DeviceTexture::Use::Upload);
        raster.region = {raster.ownTexture.get()};
    }
    raster.ownTexture->Upload({0, 0}, bitmap);
}

void ArtCache::Sweep()
{
    for (auto& [key, entry] : entries) {
        const std::shared_ptr<const Picture> picture = entry.picture.lock();
        const bool isText = picture && picture->PictureKind() == Picture::Kind::Text;
        std::erase_if(entry.rasterByLevel, [&](const auto& item) {
            return !picture || (isText && frame - item.second.lastUsed > FRAMES_KEPT_TEXT);
        });
        if (frame % MISS_COUNTING_INTERVAL == 0) {
            entry.missesByLevel.clear();
        }
    }
    std::erase_if(entries, [](const auto& item) { return item.second.rasterByLevel.empty(); });
}

void ArtCache::KeepWithinBudget()
{
    const float budget = BUDGET_IN_SCREENS * std::max(AreaOf(Screen::Instance().Size()), SMALLEST_BUDGETED_SCREEN);
    if (PixelsInUse() <= budget) {
        return;
    }
    for (const Usage& usage : MeasureUsage()) {
        const bool isBusy = usage.busyShare > BUSIEST_SHARE_GIVEN_UP || atlas.IsFilling(usage.texture);
        if (!isBusy && PixelsInUse() > budget) {
            GiveUp(usage.texture);
        }
    }
}

float ArtCache::PixelsInUse() const
{
    return device.TexturePixels() - atlas.SparePixels();
}

/// The texture that is worth least comes first.
std::vector<ArtCache::Usage> ArtCache::MeasureUsage() const
{
    std::unordered_map<const DeviceTexture*, Usage> byTexture;
    for (const auto& page : atlas.Pages()) {
        byTexture[page.get()].texture = page.get();
    }
    for (const auto& [key, entry] : entries) {
        for (const auto& [level, raster] : entry.rasterByLevel) {
            const float share = AreaOf(raster.region.size);
            const auto idleFrames = static_cast<float>(frame - raster.lastUsed);
            Usage& usage = byTexture[raster.region.texture];
            usage.texture = raster.region.texture;
            usage.busyShare += idleFrames <= SWEEP_INTERVAL ? share : 0;
            usage.worth += share / (1 + idleFrames / FRAMES_TO_HALF_WORTH);
        }
    }
    std::vector<Usage> usages;
    std::ranges::copy(std::views::values(byTexture), std::back_inserter(usages));
    std::ranges::sort(usages, {}, &Usage::worth);
    return usages;
}

void ArtCache::GiveUp(const DeviceTexture* texture)
{
    atlas.RemovePage(texture);
    for (auto& [key, entry] : entries) {
        const auto liesOnIt = [texture](const auto& item) { return item.second.region.texture == texture; };
        const bool wasOnIt = std::erase_if(entry.rasterByLevel, liesOnIt) > 0;
        if (const auto picture = entry.picture.lock(); picture && wasOnIt) {
            picture->Rest();
        }
    }
}

} // namespace Engine
