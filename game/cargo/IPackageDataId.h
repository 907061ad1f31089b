// A package's identity: its kind, who gave it, and a number that tells equal ones apart.
#pragma once

#include "game/Game.h"

namespace game {

class IPackageDataId {
public:
    virtual ~IPackageDataId() = default;

    virtual const std::string& ID() const = 0;     // the kind's id in the catalogue
    virtual const std::string& Source() const = 0; // a mission's id, "SCRAP" or "TOOL"
    virtual int CounterId() const = 0;
    virtual void SetID(std::string id) = 0;
    virtual void SetSource(std::string source) = 0;
    virtual void SetCounterId(int counterId) = 0;

    bool Compare(const IPackageDataId& other) const {
        return CounterId() == other.CounterId() && ID() == other.ID() && Source() == other.Source();
    }
};

} // namespace game
