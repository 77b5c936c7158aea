/*
 * Opens two level screens with fixed arguments through ScreenSamples.Open: the pre-level popup as
 * reached from the lobby, which gives it the Play button, and the settings popup as opened within
 * a level.
 */
using Nelvora.Core;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.PreLevel;
using Nelvora.Game.Screens.Samples;
using Nelvora.Game.Settings;

namespace Nelvora.Game.LevelScreens;

internal static class LevelScreenSamples
{
    [Sample("preLevel")] public static SceneObject PreLevel() => ScreenSamples.Open(new PreBoosterPopUp(), new PreBoosterPopUpArguments(GameState.NORMALSEQUENCE, ButtonLocation.Other, false, GameState.LOBBY));

    [Sample("settingsInLevel")] public static SceneObject InLevel() => ScreenSamples.Open(new SettingsPopupInLevel(), new SettingsScreenArguments(SettingsScreenOpenButton.Location.NormalInGame, null));
}
