/*
 * Keeps for each node a list of its outgoing edges; a two-way road therefore takes two calls of
 * AddEdge. The search needs weights that aren't negative.
 */
#include "game/devtools/roads/PointsGraph.h"

#include <algorithm>
#include <queue>

namespace game {

bool PointsGraph::HasEdge(int from, int to) const {
    return m_Neighbors.contains(from) &&
           std::ranges::count(m_Neighbors.at(from), to, &std::pair<int, float>::first) > 0;
}

// Dijkstra's search.
std::vector<int> PointsGraph::FindShortestPath(int start, int target) const {
    using Reached = std::pair<float, int>;
    // With std::greater the shortest distance is on top, so the target's distance is final once it
    // gets there and the search can stop.
    std::priority_queue<Reached, std::vector<Reached>, std::greater<>> open;
    std::map<int, float> distances{{start, 0}};
    std::map<int, int> previous;
    for (open.emplace(0, start); !open.empty() && open.top().second != target;) {
        const int node = open.top().second;
        open.pop();
        if (!m_Neighbors.contains(node))
            continue;
        for (const auto& [neighbour, weight] : m_Neighbors.at(node)) {
            const float distance = distances[node] + weight;
            // With edges 1-2 of 5, 1-3 of 1 and 3-2 of 2, node 2 is first reached at 5 and then
            // improved to 3 through node 3. The old entry stays queued and improves nothing when
            // popped.
            if (distances.contains(neighbour) && distances[neighbour] <= distance)
                continue;
            distances[neighbour] = distance;
            previous[neighbour] = node;
            open.emplace(distance, neighbour);
        }
    }
    std::vector<int> path{target};
    // The start has no predecessor, so the walk back ends there, giving 1, 3, 2 in the example. A
    // target never reached has none either.
    while (previous.contains(path.back()))
        path.push_back(previous[path.back()]);
    std::ranges::reverse(path);
    return path;
}

} // namespace game
