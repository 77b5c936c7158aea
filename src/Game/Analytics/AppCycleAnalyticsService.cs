/*
 * Holds the service's constructor, the game state that many of its events mention, and the events
 * about tutorials, the lobby, social login and loading failures. A typical method opens an event
 * with CreateEvent, fills it and passes it on with Send, which may be asked to flush immediately.
 * State and GameStateName read _game, which Meet sets after construction, so events that mention
 * the state need Meet first. The impression events share PageView, which prepares an event but
 * leaves sending it to the caller.
 */
using Core.Analytics;
using Data.DataBaseNS;
using Logger.Services;
using Modules.SocialLogin.Scripts;
using Nelvora.Core;
using Nelvora.Game.Analytics;
using Nelvora.Game.GameLoop;

namespace Modules.Core.Scripts.Stats;

public sealed partial class AppCycleAnalyticsService(EventMaker events, KVTAnalytics sessions)
    : AnalyticsServiceBase(events), IAppCycleAnalyticsService
{
    /// <summary>
    /// Comes from Meet and not from the constructor. Reading State or GameStateName before that
    /// throws, as there is no manager to ask.
    /// </summary>
    private IGameStateManager _game = null!;

    /// <summary>Null until the game's own scene is there.</summary>
    private GameState? State => _game.GameState is var state and not GameState.NOTINITIALIZED ? state : null;
    /// <summary>
    /// A state that isn't ready gives "unknown" here, whereas SendSoftCurrencyStat and
    /// SendSomethingWentWrongAnalytics put LOBBY in its place.
    /// </summary>
    private string GameStateName => State is { } state ? $"{state}" : "unknown";

    public void SendSoftReload(string reason) => CreateEvent("app_soft_reload").AddParam("reason", reason).Send(flushImmediately: true);

    /// <summary>
    /// The duration is the clock's reading at the call and not the length of the step: steps sent
    /// at 2.5 and 4.0 carry just these numbers, and the time between them is the difference, 1.5.
    /// An SDK flag is passed to CreateEvent here, while the other events leave it at its default.
    /// </summary>
    public void SendStartupFunnelStat(int step) => CreateEvent("startup_funnel", AnalyticsSdkIdFlags.QZAppsFlyer)
        .AddParam("duration", (float)GameHost.Current.Clock.UnscaledNow)
        .AddParam("session_id", $"{sessions.GetSessionId()}")
        .AddParam("step", step)
        .Send(flushImmediately: true);

    /// <summary>
    /// Joins the blocker and the action into one name: "ice" with displayed set to true gives
    /// "blockers_ice_displayed", and with false "blockers_ice_clicked". The progress goes out as
    /// text under "level".
    /// </summary>
    public void SendTutorialStepEvent(string blockerName, int progress, bool displayed)
    {
        // Built outside the try block, so that the catch block can still name the step in its
        // message.
        var stepName = $"blockers_{blockerName}_{(displayed ? "displayed" : "clicked")}";
        // An exception while the event is built or sent is logged and goes no further, so the
        // calling tutorial carries on. The other methods here let exceptions through to their
        // callers.
        try
        {
            CreateEvent("blockers_tutorial_step_completed")
                .AddParam("name", stepName)
                .AddParam("level", $"{progress}")
                .AddParam("blocker_type", blockerName)
                .Send();
        }
        catch (Exception error)
        {
            CoreLogger.LogError($"Cannot send an event [blockers_tutorial_step_completed] with step [{stepName}]. Issue log: {error}", "Global");
        }
    }

    /// <summary>
    /// The caller supplies both the event's name and its parameters. It flushes immediately unless
    /// told otherwise, so pass false for events that can wait.
    /// </summary>
    public void SendGenericTutorialAnalyticsEvent(string eventName, IReadOnlyDictionary<string, object?> parameters, bool flushImmediately = true) =>
        CreateEvent(eventName).AddParams(parameters).Send(flushImmediately);

    public void SendAppLoadedStat() =>
        CreateEvent("app_loaded").AddParam("package", QZDeviceInfo.GetPackageInstallSource()).Send(flushImmediately: true);

    public void SendOnSessionStartStat() =>
        CreateEvent("OnSessionStart").AddParam("prev_session_duration", SessionDurationTrackerData.GetLastSessionDuration()).Send();

    /// <summary>
    /// The level's state goes out under "source", not under a key of its own.
    /// </summary>
    public void SendReturnToLobby(GameState gameState, LevelState levelState) =>
        CreateEvent("return_to_lobby").AddParam("game_state", $"{gameState}").AddParam("source", $"{levelState}").Send();

    public void SendOnLobbyView(string impressionSource, bool hasCollectionNews, int unclaimedCollectionRewards) =>
        PageView("lobby_impression", impressionSource)
            .AddParam("collection_reward_ind", hasCollectionNews ? 1 : 0)
            .AddParam("collection_reward_unclaimed_count", unclaimedCollectionRewards)
            .Send();

    public void SendOnCollectionView(string impressionSource, int unclaimedCollectionRewards) => PageView("collection_impression", impressionSource)
        .AddParam("page_name", "collectable").AddParam("collection_reward_unclaimed_count", unclaimedCollectionRewards).Send(flushImmediately: true);

    public void SendDailyPuzzleScreenView(string impressionSource) => PageView("daily_puzzle_impression", impressionSource).Send();

    /// <summary>Reports the animation in which the level's goals arrive in the lobby.</summary>
    /// <param name="contentPack">Whose scenery it comes into.</param>
    public void SendLobbyRtlAnimationShown(string contentPack, string goalItems, bool isDefault) =>
        CreateEvent("return_to_lobby_animation_shown")
            .AddParam("content_pack_shown", contentPack)
            .AddParam("goal_items_shown", goalItems)
            .AddParam("is_default_animation_shown", isDefault ? 1 : 0)
            .Send();

    public void SendHardCorePlayer() => CreateEvent("hardcore_player").Send();

    /// <summary>
    /// The keys differ from the argument names: the stage goes out as "request_name" and the result
    /// as "reason". All three arguments are strings, so the compiler won't notice a wrong order.
    /// </summary>
    public void SendFacebookLogin(string stage, string result, string error) =>
        CreateEvent("facebook_login").AddParam("request_name", stage).AddParam("error_message", error).AddParam("reason", result).Send();

    /// <summary>
    /// Takes the id from SocialLoginData at the time of the call, so it has to be stored there
    /// beforehand.
    /// </summary>
    public void SendSocialIdStat() => CreateEvent("social_id").AddParam("apple_id", SocialLoginData.AppleId).Send(flushImmediately: true);
    /// <summary>
    /// The provider's name becomes part of the key: "apple" gives "apple_id", the same key that the
    /// overload without arguments fills. The name is used exactly as passed, including its case.
    /// </summary>
    public void SendSocialIdStat(string providerName, string userId) =>
        CreateEvent("social_id").AddParam(providerName + "_id", userId).Send(flushImmediately: true);

    public void SendAssetLoadingMsgDisplayed(string source) => CreateEvent("asset_loading_failed_msg_displayed").AddParam("source", source).Send();

    public void SendLocalizationLoadingFailed(string source, string reason) =>
        CreateEvent("localization_loading_failed").AddParam("source", source).AddParam("reason", reason).Send();

    /// <summary>
    /// Reads the piggy bank's coins and the session count at the time of the call. It returns the
    /// event unsent, so that each impression can add its own parameters; a caller that forgets Send
    /// reports nothing.
    /// </summary>
    private IAnalyticsEvent PageView(string name, string impressionSource) => CreateEvent(name)
        .AddParam("piggy_bank", PiggyBankData.Variables.coin)
        .AddParam("session", PlayerData.SessionCount)
        .AddParam("impression_source", impressionSource);

    public void SendSomethingWentWrongAnalytics(string eventName, string reason, GameState gameState)
    {
        // A state given by the caller wins, unless it is NOTINITIALIZED. Then the current state is
        // used, and LOBBY if that isn't ready either, so "NOTINITIALIZED" is never reported.
        if (gameState == GameState.NOTINITIALIZED)
            gameState = State ?? GameState.LOBBY;
        CreateEvent(eventName).AddParam("reason", reason).AddParam("game_state", $"{gameState}").Send();
    }
}
