/*
 * Turns the name of the top screen into the one used in reports: listed names are shortened,
 * others pass unchanged, and no screen gives an empty text.
 */
using Nelvora.Game.Screens;

namespace Modules.Core.Scripts.Stats;

/// <summary>The name of the visible screen for reports.</summary>
public static class AnalyticUtils
{
    public static string GetCurrentScreenAnalyticsName() => GetCurrentScreenName() switch
    {
        null => "",
        "NoLifesleftPopupScreen" => "ool",
        "NelvoMasterLeaderBoardScreen" => "leaderboard",
        "DynamicStorePopUp" => "shopV2",
        "PlayScreen" => "level",
        ScreenManager.LobbyScreen => "lobby",
        "NelvoPassMainPopUp" => "nelvo_pass",
        "NewStorePopUp" => "shop",
        var name => name,
    };

    /// <summary>The lobby is called by its page.</summary>
    private static string? GetCurrentScreenName()
    {
        var screens = UIContainer.Instance;
        var name = screens?.screenManager?.Peek()?.GetName();
        // If the lobby has no current page, this is null and the report gets an empty text, not
        // "lobby".
        return name == ScreenManager.LobbyScreen ? screens!.menuManager?.GetCurrentScreen()?.GetName() : name;
    }
}
