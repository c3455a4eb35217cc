#pragma once

#include <vector>

namespace Tessarine {

/// The stars placed in one sub-constellation.
class SubConstellationState {
public:
    SubConstellationState(int starCount, int starTotal) : count(starCount), total(starTotal) {}

    int starCount() const { return count; }
    int starTotal() const { return total; }
    bool isComplete() const { return count == total; }

    /// Places as many stars as there is room for, and returns the rest.
    int AdvanceStars(int delta);

private:
    int count;
    int total;
};

/// The sub-constellations of one constellation, which fill one after another.
class ConstellationState {
public:
    /// The current one is then the first that is not complete, or else the last.
    void AddSubConstelation(SubConstellationState state);

    const SubConstellationState& GetSubConstellationState(int position) const;
    const SubConstellationState& GetCurrentSubConstellationState() const { return GetSubConstellationState(index); }
    int subConstellationCount() const { return static_cast<int>(states.size()); }
    int subConstellationIndex() const { return index; }
    bool isComplete() const;
    /// Over all its sub-constellations.
    int starCount() const;
    int starTotal() const;

    /// Stars never spill into the next sub-constellation: the rest is returned.
    int AdvanceStars(int delta);
    /// Throws unless the current one is complete. The last one stays current.
    void AdvanceSubConstellation();

private:
    std::vector<SubConstellationState> states;
    int index = -1;
};

/// All constellations, which fill one after another.
class ConstellationsState {
public:
    /// The current one is then the first that is not complete, or else the last.
    void AddConstellation(ConstellationState state);

    const ConstellationState& GetConstellationState(int position) const;
    const ConstellationState& GetCurrentConstellationState() const { return GetConstellationState(index); }
    int constellationCount() const { return static_cast<int>(states.size()); }
    int constellationIndex() const { return index; }
    bool isComplete() const;

    int AdvanceStars(int delta) { return Current().AdvanceStars(delta); }
    void AdvanceSubConstellation() { Current().AdvanceSubConstellation(); }
    /// Throws unless the current one is complete. The last one stays current.
    void AdvanceConstellation();

private:
    ConstellationState& Current() { return states.at(static_cast<std::size_t>(index)); }

    std::vector<ConstellationState> states;
    int index = -1;
};

} // namespace Tessarine
