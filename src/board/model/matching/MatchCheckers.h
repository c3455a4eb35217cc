#pragma once

#include "board/model/Collections.h"
#include "board/model/matching/BoardMatch.h"

#include <memory>
#include <optional>

namespace Tessarine::Model {

/// Recognises one shape around a start cell, which becomes the keystone. The start cell itself is taken on trust.
class IMatchChecker {
public:
    virtual ~IMatchChecker() = default;

    /// Whether the shape is there.
    virtual bool Check(ModelCell* cell) const = 0;
    /// The match, made of cells that no other match has claimed.
    virtual std::optional<BoardMatch> Check(ModelCell* cell, const CellSet& resolvedCells) const = 0;
};

/// Makes one checker for each shape.
class IMatchCheckerFactory {
public:
    virtual ~IMatchCheckerFactory() = default;

    virtual std::unique_ptr<IMatchChecker> CreateDudor3Checker() const = 0;
    virtual std::unique_ptr<IMatchChecker> CreateMatchSquareChecker() const = 0;
    virtual std::unique_ptr<IMatchChecker> CreateMatch4Checker() const = 0;
    virtual std::unique_ptr<IMatchChecker> CreateMatch5Checker() const = 0;
    virtual std::unique_ptr<IMatchChecker> CreateMatch6Checker() const = 0;
    virtual std::unique_ptr<IMatchChecker> CreateMatchDoubleChecker() const = 0;
};

/// The game's shapes: lines of three to six, the square of four, and two lines of three that cross.
class MatchCheckerFactory final : public IMatchCheckerFactory {
public:
    std::unique_ptr<IMatchChecker> CreateDudor3Checker() const override;
    std::unique_ptr<IMatchChecker> CreateMatchSquareChecker() const override;
    std::unique_ptr<IMatchChecker> CreateMatch4Checker() const override;
    std::unique_ptr<IMatchChecker> CreateMatch5Checker() const override;
    std::unique_ptr<IMatchChecker> CreateMatch6Checker() const override;
    std::unique_ptr<IMatchChecker> CreateMatchDoubleChecker() const override;
};

} // namespace Tessarine::Model
