#pragma once

#include <string>

namespace Engine {

/// Claims a folder for as long as this lives. The claim ends with the process, however that ends.
class FolderLock {
public:
    explicit FolderLock(const std::string& path);
    FolderLock(const FolderLock&) = delete;
    FolderLock& operator=(const FolderLock&) = delete;
    ~FolderLock();

    /// Whether somebody else had claimed it first. Never so on a file system that has no locks.
    bool WasRefused() const { return refused; }

private:
    int descriptor;
    bool refused;
};

} // namespace Engine
