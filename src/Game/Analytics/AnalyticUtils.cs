using Nelvora.Game.Screens;

namespace Nelvora.Game.Analytics;

/// <summary>What reports call the screen that the player sees.</summary>
public static class AnalyticUtils
{
    public static string GetCurrentScreenAnalyticsName() => UIContainer.Instance?.screenManager?.Peek()?.GetName() switch
    {
        null => "",
        "NoLifesleftPopupScreen" => "ool",
        "NelvoMasterLeaderBoardScreen" => "leaderboard",
        "DynamicStorePopUp" => "shopV2",
        "PlayScreen" or "HoleGamePlayScreen" => "level",
        ScreenManager.LobbyScreen => "lobby",
        "NelvoPassMainPopUp" => "nelvo_pass",
        "NewStorePopUp" => "shop",
        var name => name,
    };
}
