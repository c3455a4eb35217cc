#include "engine/render/art/ArtWorkshop.h"

#include "engine/render/art/Picture.h"

namespace Engine {

namespace {
/// Most of a screen's art comes from a few files, and each file is drawn by one thread at a time.
constexpr int WORKER_COUNT = 3;
} // namespace

ArtWorkshop::ArtWorkshop()
{
    for (int index = 0; index < WORKER_COUNT; ++index) {
        workers.emplace_back([this](const std::stop_token& stop) { Work(stop); });
    }
}

ArtWorkshop::~ArtWorkshop()
{
    for (std::jthread& worker : workers) {
        worker.request_stop();
    }
    workers.clear();
}

std::future<Bitmap> ArtWorkshop::Order(const Picture& picture, glm::ivec2 size)
{
    std::packaged_task<Bitmap()> order([&picture, size] { return picture.Rasterise(size.x, size.y); });
    std::future<Bitmap> bitmap = order.get_future();
    {
        const std::scoped_lock lock(mutex);
        orders.push_back(std::move(order));
    }
    hasOrders.notify_one();
    return bitmap;
}

void ArtWorkshop::Work(const std::stop_token& stop)
{
    std::unique_lock lock(mutex);
    while (hasOrders.wait(lock, stop, [this] { return !orders.empty(); }) && !stop.stop_requested()) {
        std::packaged_task<Bitmap()> order = std::move(orders.front());
        orders.pop_front();
        lock.unlock();
        order();
        lock.lock();
    }
}

} // namespace Engine
