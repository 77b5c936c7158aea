/*
 * Opens the popups for levels that need another version of the game. Both methods go through Open,
 * which opens a screen by name and then looks it up by the same name. Without a UI container or
 * screen manager nothing is shown and no error is raised.
 */
using Nelvora.Game.Screens;
using Nelvora.Game.Screens.Popups.Updates;

namespace Nelvora.Game.Masters;

/// <summary>What the player is told when a level can't be played by this version of the game.</summary>
public interface INelvoMasterViews
{
    void DisplayShouldUpdatePopup(Action? onComplete);
    void DisplayLevelIncompatiblePopup(string errorMessage, int boardId);
}

public sealed class NelvoMasterViews : INelvoMasterViews
{
    public void DisplayShouldUpdatePopup(Action? onComplete) => Open(UpdatePopUp.ScreenName, new ScreenArguments(onComplete));

    /// <summary>
    /// The message and board id are set after opening. If the screen found isn't a
    /// LevelUpdatePopup, the cast gives null and this step is skipped.
    /// </summary>
    public void DisplayLevelIncompatiblePopup(string errorMessage, int boardId) =>
        (Open(LevelUpdatePopup.ScreenName, new ScreenArguments()) as LevelUpdatePopup)?.Initialize(errorMessage, boardId);

    private static Screen? Open(string name, ScreenArguments arguments)
    {
        UIContainer.Instance?.screenManager?.OpenScreen(name, arguments);
        return UIContainer.Instance?.screenManager?.GetScreen(name);
    }
}
