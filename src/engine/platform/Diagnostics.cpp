#include "engine/platform/Diagnostics.h"

#include <csignal>
#include <cstdlib>
#include <fstream>

#include <execinfo.h>
#include <fcntl.h>
#include <malloc.h>
#include <unistd.h>

namespace Engine::Diagnostics {
namespace {

constexpr int MAX_FRAMES = 64;

// A signal handler can neither allocate nor take arguments, so what it needs is made ready here.
std::array<char, 4096> crashPath;
std::array<struct sigaction, NSIG> previousActions;
std::array<char, 64 * 1024> handlerStack;

void OnCrash(int signal)
{
    std::array<void*, MAX_FRAMES> frames;
    const int count = backtrace(frames.data(), MAX_FRAMES);
    if (const int file = open(crashPath.data(), O_WRONLY | O_CREAT | O_TRUNC, S_IRUSR | S_IWUSR); file >= 0) {
        backtrace_symbols_fd(frames.data(), count, file);
        close(file);
    }
    sigaction(signal, &previousActions[signal], nullptr);
    raise(signal);
}

bool IsDebuggerAttached()
{
    std::ifstream status("/proc/self/status");
    std::string word;
    while (status >> word) {
        if (word == "TracerPid:") {
            return status >> word && word != "0";
        }
    }
    return false;
}

} // namespace

Memory MeasureMemory()
{
    size_t mappedPages = 0;
    size_t residentPages = 0;
    std::ifstream("/proc/self/statm") >> mappedPages >> residentPages;
    const struct mallinfo2 heap = mallinfo2();
    return {residentPages * static_cast<size_t>(getpagesize()), heap.arena + heap.hblkhd, heap.uordblks + heap.hblkhd};
}

std::string StackTrace()
{
    std::array<void*, MAX_FRAMES> frames;
    const int count = backtrace(frames.data(), MAX_FRAMES);
    const std::unique_ptr<char*, decltype(&std::free)> names(backtrace_symbols(frames.data(), count), std::free);
    std::string trace;
    for (int index = 1; names && index < count; ++index) {
        trace.append(names.get()[index]).push_back('\n');
    }
    return trace;
}

void BreakIntoDebugger()
{
    if (IsDebuggerAttached()) {
        raise(SIGTRAP);
    }
}

void RecordCrashesIn(const std::string& path)
{
    const bool isInstalled = crashPath.front() != '\0';
    crashPath.fill('\0');
    path.copy(crashPath.data(), crashPath.size() - 1);
    if (isInstalled) {
        return;
    }
    // The first walk of the stack loads a library, which must not be left to the handler.
    void* frame = nullptr;
    backtrace(&frame, 1);

    // On a stack of its own, the handler can also run when the crash is that the thread's stack is full.
    if (stack_t current{}; sigaltstack(nullptr, &current) == 0 && (current.ss_flags & SS_DISABLE) != 0) {
        const stack_t spare{.ss_sp = handlerStack.data(), .ss_flags = 0, .ss_size = handlerStack.size()};
        sigaltstack(&spare, nullptr);
    }

    struct sigaction action {};
    action.sa_flags = SA_ONSTACK;
    action.sa_handler = OnCrash;
    for (const int signal : {SIGSEGV, SIGBUS, SIGILL, SIGFPE, SIGABRT}) {
        sigaction(signal, &action, &previousActions[signal]);
    }
}

} // namespace Engine::Diagnostics
