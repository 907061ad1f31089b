// The command that changes the scene.
#include "engine/console/Console.h"
#include "game/session/QuorinSceneManager.h"

namespace game {

CONSOLE_COMMAND("scene", "NAME", "Opens a scene as the game would, without the fade. It stands for the next line.") {
    if (!QuorinSceneManager::OpenScene(line.Text(0)))
        throw CommandError("The scenes are: " + Join(Scenes::AllNames(), ", "));
    Scenes::CarryOutRequest(); // now, or a request of the old scene's next frame would win
}

} // namespace game
