// A graph with one-way edges of some length, and the shortest way through it.
#pragma once

#include <map>
#include <vector>

namespace game {

class PointsGraph {
public:
    void AddEdge(int from, int to, float weight) { m_Neighbors[from].emplace_back(to, weight); }
    bool HasEdge(int from, int to) const;
    std::vector<int> FindShortestPath(int start, int target) const; // the target alone if there is none

private:
    std::map<int, std::vector<std::pair<int, float>>> m_Neighbors;
};

} // namespace game
