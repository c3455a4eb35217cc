#include "engine/render/art/Picture.h"

namespace Engine {

Picture::Picture()
{
    static std::uint64_t picturesMade = 0;
    id = ++picturesMade;
}

} // namespace Engine
