/*
 * Numbers pictures from 1 upwards, atomically, so that threads may construct them.
 */
#include "engine/render/art/Picture.h"

#include <atomic>

namespace Engine {

Picture::Picture()
{
    static std::atomic<std::uint64_t> picturesMade = 0;
    id = ++picturesMade;
}

} // namespace Engine
