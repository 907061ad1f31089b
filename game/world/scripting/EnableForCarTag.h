// Shows objects only while a part that is fitted to the truck carries a tag.
#pragma once

#include "game/Game.h"

namespace game {

class EnableForCarTag final : public Component {
    DESCRIBED(EnableForCarTag)

    void UpdateTransforms();

    std::string RequiredCarTag;
    Ref<Object> IncludeCustomTransform;
    bool IncludeMyChildren = true;

private:
    void OnEnable() override;
    void OnDisable() override;
    void OnFirstFrame() override { UpdateTransforms(); }
};

} // namespace game
