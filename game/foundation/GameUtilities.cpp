#include "game/foundation/GameUtilities.h"

#include "engine/Application.h"

namespace game {

void GameUtilities::QuitGame() {
    Application::Quit();
}

} // namespace game
