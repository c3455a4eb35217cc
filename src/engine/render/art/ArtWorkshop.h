#pragma once

#include "engine/core/Math.h"
#include "engine/render/art/Bitmap.h"

#include <condition_variable>
#include <deque>
#include <future>
#include <mutex>
#include <thread>
#include <vector>

namespace Engine {

class Picture;

/// Rasterises pictures on threads of its own, so that no frame has to wait for it.
class ArtWorkshop {
public:
    ArtWorkshop();
    /// Drops what has not been begun.
    ~ArtWorkshop();

    /// The first ordered is the first begun. Only for art and text: textures belong to the main thread. The picture
    /// must stay until its bitmap is there.
    std::future<Bitmap> Order(const Picture& picture, glm::ivec2 size);

private:
    void Work(const std::stop_token& stop);

    std::mutex mutex;
    std::condition_variable_any hasOrders;
    std::deque<std::packaged_task<Bitmap()>> orders;
    std::vector<std::jthread> workers;
};

} // namespace Engine
