#pragma once

#include <string>

/// Looks at the running process itself.
namespace Engine::Diagnostics {

/// In bytes.
struct Memory {
    size_t resident = 0;
    size_t heapReserved = 0;
    size_t heapUsed = 0;
};

Memory MeasureMemory();

/// The callers of this function, one a line.
std::string StackTrace();

/// Does nothing unless a debugger is attached.
void BreakIntoDebugger();

/// From now on a crash writes the call stack to this file before it takes its usual course.
void RecordCrashesIn(const std::string& path);

} // namespace Engine::Diagnostics
