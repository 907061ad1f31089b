// The targets that a picture needs for a while. They stay as long as pictures keep asking for them.
#pragma once

#include "engine/render/RenderTexture.h"

namespace engine {

class TargetPool {
public:
    // The same shape and number give the same target.
    RenderTexture& Get(const TargetShape& shape, int number = 0);
    // After a picture was drawn.
    void Age();

private:
    struct Entry {
        std::unique_ptr<RenderTexture> target;
        int number = 0, idlePictures = 0;
    };
    std::vector<Entry> m_Entries;
};

} // namespace engine
