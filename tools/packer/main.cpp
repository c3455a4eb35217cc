/*
 * Packs one folder into another and reduces the outcome to an exit code for a build: 0 on success,
 * 1 when something threw or the depfile could not be written.
 */
#include "Packer.h"
#include "engine/core/Log.h"
#include "engine/io/Files.h"

#include <CLI/CLI.hpp>

int main(int argc, char** argv)
{
    std::string assets;
    std::string output;
    std::string depfile;

    CLI::App options("Packs each <name>.bundle folder into an archive, and writes the concept file that indexes them.");
    options.add_option("assets", assets, "The folder to search")->required()->check(CLI::ExistingDirectory);
    options.add_option("output", output, "The folder to write to")->required();
    options.add_option("--depfile", depfile, "Where to list what was read, for the build system");
    CLI11_PARSE(options, argc, argv);

    try {
        Packer::Pack(assets, output);
        // The dependency rule is built only when asked for, and after packing, so when Pack throws
        // no depfile is written.
        return depfile.empty() || Engine::Files::Write(depfile, Packer::DependencyRule(assets, output)) ? 0 : 1;
    } catch (const std::exception& failure) {
        Engine::Log::Error("{}", failure.what());
        return 1;
    }
}
