#pragma once

#include "board/model/ModelFwd.h"

namespace Tessarine::Model {

/// Makes the commands with which fixtures act once after every player move.
class IFixturePostMoveProcessors {
public:
    virtual ~IFixturePostMoveProcessors() = default;

    /// Appends to `commands`. The fixture is in a cell.
    virtual void CreateFixturePostMoveCommands(ModelFixture& fixture, ICommandFactory& commandFactory,
                                               CommandList& commands) const = 0;
};

/// A fuse sets off a power gem that lands on it, an accordion counts toward its next change, a buttercup snaps.
class FixturePostMoveProcessors final : public IFixturePostMoveProcessors {
public:
    FixturePostMoveProcessors();

    void CreateFixturePostMoveCommands(ModelFixture& fixture, ICommandFactory& commandFactory,
                                       CommandList& commands) const override;

private:
    /// Answers the fixture's command, or null.
    using ProcessAndCreateCommandsDelegate = ICommand* (*)(ModelCell& cell, ICommandFactory& commandFactory);

    struct Handler {
        const Descriptor* Kind;
        ProcessAndCreateCommandsDelegate Process;
    };

    /// By ascending descriptor id.
    std::vector<Handler> descriptorToFixturePostMoveProcessor;
};

} // namespace Tessarine::Model
