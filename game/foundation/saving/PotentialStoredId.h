// The base of one-time world objects whose state is saved, under an id that is unique in their scene.
#pragma once

#include "game/Game.h"

namespace game {

class PotentialStoredId : public Component {
    DESCRIBED(PotentialStoredId)

    static constexpr std::string_view PotentialIdChars =
        "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789";
    static std::string RandomId(int length);

    void Validate(Validation& validation) override { ValidateStoredId(validation); }

    bool StoreState = false;
    std::string StoredId;

protected:
    // Of this save, and only with a stored id. Known from the first frame on.
    bool IsUsedUp() const;
    void StoreUsedUp() const;

    // Only proposes an id, which the author writes into the scene file: one drawn anew at each build would bring
    // destroyed things back.
    void ValidateStoredId(Validation& validation) const;
};

} // namespace game
