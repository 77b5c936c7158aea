using Core.Analytics;
using Data.DataBaseNS;
using FeatureToggles.Runtime;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;

namespace Modules.NelvoMaster.Scripts.Stats;

/// <summary>Reports what the player sees and presses around the levels.</summary>
public sealed class LiveEventAnalyticsService(
    EventMaker events, ILogger logger, ITimeProvider time, IGameStateManager game, IConfigDefaultsService toggles)
    : SpecialEventReporter(events, logger, "Analytics", time)
{
    public void SendWeakConnectionImpressionStat(string impressionSource) =>
        Report("weak_connection_impression", stat => stat.AddParam("impression_source", impressionSource));
    public void SendConnectionLostImpressionStat(string impressionSource) =>
        Report("connection_lost_impression", stat => stat.AddParam("impression_source", impressionSource));
    public void SendConnectionLostRetryButtonClickedStat() => Report("connection_lost_click");

    /// <param name="content">The loss that the popup warned the player of.</param>
    public void LevelWinStreakSendAreYouSureStat(string content) => Report("are_you_sure_popup_displayed", stat => stat.AddParam("reason", content));
    public void SendOnAreYouSureScreenButtonSelectionStat(ButtonType buttonType, string content) =>
        Try("areyousure", () => Choice("areyousure_screen_button_chose", buttonType, content).Send());

    public void SendOnLobbyScreenLevelButtonDownStat() => Report("on_lobby_screen_level_button_down", static stat => stat
        .AddParam("session", PlayerData.SessionCount).AddParam("piggy_bank", PiggyBankData.Variables.coin).AddBoardIds());

    /// <summary>A video makes more of the coins of a win.</summary>
    public void SendRewardedButtonClickedStat(int multiplier, int capPerDay) => Report("reward_multiplier_clicked", stat => stat
        .AddParam("multiplier_coeff", multiplier).AddParam("game_state", $"{game.GameState}").AddParam("impressions_per_day", capPerDay));

    public void SendPiggyBankBroken() => Report("PiggyBankBroken");
    public void SendRefillBannerPackImpressionStat() => Report("RefillBannerPackImpression");
    public void SendRefillBannerPackClickStat() => Report("RefillBannerPackClick");

    /// <summary>The player has met a level that this version of the game can't play.</summary>
    /// <param name="step">"opened", "closed" or "button_clicked".</param>
    /// <param name="reason">Why the level can't be played; only given with the first step.</param>
    public void SendLevelCompatibilityPopupStat(string step, string reason) => Report($"level_compatibility_popup_{step}", stat =>
    {
        var source = LevelOrigin.ResolveOtaSource(toggles);
        stat.AddParamIfNotNull("reason", reason.Length > 0 ? reason : null)
            .AddParam("configuration_origin", LevelOrigin.ResolveConfigurationOrigin(source))
            .AddParam("level_source", source);
    });
}

[RootInstaller]
public sealed class LiveEventAnalyticsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LiveEventAnalyticsService>().Single();
}
