/*
 * Takes an exclusive flock on the opened folder without waiting; only EWOULDBLOCK counts as
 * refused, and closing the descriptor releases the claim.
 */
#include "engine/io/FolderLock.h"

#include <fcntl.h>
#include <sys/file.h>
#include <unistd.h>

#include <cerrno>

namespace Engine {

FolderLock::FolderLock(const std::string& path)
    : descriptor(open(path.c_str(), O_RDONLY | O_DIRECTORY | O_CLOEXEC)),
      refused(flock(descriptor, LOCK_EX | LOCK_NB) != 0 && errno == EWOULDBLOCK)
{
}

FolderLock::~FolderLock()
{
    if (descriptor >= 0) {
        close(descriptor);
    }
}

} // namespace Engine
