// The latest of a row of pictures that build on each other, kept while no device draws. They are drawn, in their
// order, when somebody looks.
#pragma once

#include "engine/render/device/Picture.h"

namespace engine {

class Backlog {
public:
    static constexpr std::size_t k_Longest = 150;

    // Beyond so many the oldest is dropped. The first makes room for all, so that its like allocate nothing.
    void Add(const Picture& picture) {
        if (m_Pictures.empty() || picture.draws.size() > m_MostDraws)
            MakeRoomFor(picture);
        m_Pictures[m_Added++ % k_Longest] = picture;
    }

    template <class Draw>
    void Drain(const Draw& draw) {
        for (std::size_t i = m_Added - std::min(m_Added, k_Longest); i < m_Added; ++i)
            draw(m_Pictures[i % k_Longest]);
        m_Added = 0;
    }

private:
    void MakeRoomFor(const Picture& picture) {
        m_MostDraws = picture.draws.size();
        m_Pictures.resize(k_Longest);
        for (Picture& kept : m_Pictures) {
            kept.passes.reserve(picture.passes.size());
            kept.views.reserve(picture.views.size());
            kept.draws.reserve(picture.draws.size());
            kept.drawValues.reserve(picture.drawValues.size());
            kept.inputs.reserve(picture.inputs.size());
        }
    }

    std::vector<Picture> m_Pictures;
    std::size_t m_Added = 0, m_MostDraws = 0;
};

} // namespace engine
