/*
 * Builds the three popups of the offer within a level: the question, the prize and the
 * consolation. The template methods differ only in what they pass to the one private constructor.
 * Initialize then brings the rewards and the callbacks, and OnWake pauses the level. There are two
 * ways out: the button awaits OnWatch in ConfirmAsync, while ClosePopup calls OnClose first.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.LevelContinuePause.Runtime;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.TriggeredVideos;

/// <param name="OnWatch">The popup closes when it is done.</param>
public sealed record WatchAdPopupData(GenericRewardsData? RewardsData = null, Func<Task>? OnWatch = null, Action? OnClose = null);

/// <summary>Asks in the middle of a level, which waits for the answer.</summary>
public sealed class WatchAdPausePopup : PopupViewBase, IPopupDataInitializable<WatchAdPopupData>
{
    public const string WatchAddAsset = "rv_in_level_watch_ad_popup",
        ClaimRewardAsset = "rv_In_level_claim_popup",
        FailedLobbyAsset = "rv_in_level_fail_popup";

    private readonly RewardsHolderView _rewardsHolder = new(800) { PictureSize = 250, _hideInfoIcon = true };
    private Func<Task>? _onWatch;
    private Action? _closeLogic;

    /// <param name="scene">Shown on the stage, with the prize.</param>
    private WatchAdPausePopup(string title, string words, Func<Action, Button> button, Func<SceneObject, SceneObject[]> scene)
    {
        // The rewards holder is placed in the scene while still empty, and Initialize fills it
        // later. The panel is assigned inside the Screen call, so that the show scenario can move
        // it separately from the shade.
        SceneObject panel;
        Screen(
            Shade(),
            panel = Popup(title, MeadowHeight + 482, ClosePopup,
                Cinema(scene(_rewardsHolder.SceneObject.At(0, -20))),
                Label(words, LargeInk, 820, lines: 2).Top(MeadowHeight + 56),
                button(Confirm).Bottom(70))).With(this);
        _showScenario = [Pop(panel)];
        _hideScenario = [Fade(SceneObject, 0)];
    }

    [Template(WatchAddAsset)]
    public static WatchAdPausePopup Offer() => new("A find!", "Watch a video, and it is yours.", Watch, static prize => [prize]);

    [Template(ClaimRewardAsset)]
    public static WatchAdPausePopup Prize() => new("It is yours!", "Thank you for watching!", GoOn, static prize =>
        [
            Burst(1000).At(0, 0), Glow(640).At(0, 0).SceneObject, Confetti(),
            OnPath(Jumping("fox", 210, 0.1f), -330), OnPath(Jumping("bunny", 210, 0.6f), 330), prize,
        ]);

    /// <summary>
    /// The scene ignores the prize it is handed, so rewards passed to Initialize don't appear in
    /// this popup.
    /// </summary>
    [Template(FailedLobbyAsset)]
    public static WatchAdPausePopup Sorry() =>
        new("Next time!", "Without the video, there is no prize this time.", GoOn, static _ => [Shrugging("panda", 280)]);

    [Sample("videoFind")]
    public static SceneObject Sample() => Show(Offer());

    [Sample("videoFindPrize")]
    public static SceneObject PrizeSample() => Show(Prize());

    [Sample("videoFindNone")]
    public static SceneObject SorrySample() => Show(Sorry());

    /// <summary>
    /// Each part of the data may be null. Without rewards the holder stays empty, and without
    /// callbacks both ways out simply close the popup.
    /// </summary>
    public void Initialize(WatchAdPopupData data)
    {
        _onWatch = data.OnWatch;
        _closeLogic = data.OnClose;
        if (data.RewardsData is { } rewards)
            _rewardsHolder.SetRewards(rewards, default);
    }

    protected override void OnWake()
    {
        base.OnWake();
        SignalBus.Get<LevelPauseSignal>().Invoke();
        // Tied to the popup's end and not to a button, so that both ways out let the level go on
        // and neither has to remember it.
        AtEnd(static () => SignalBus.Get<LevelContinueSignal>().Invoke());
    }

    private static SceneObject Show(WatchAdPausePopup popup)
    {
        popup.Initialize(new(OfferSamples.Rewards));
        return popup;
    }

    private static Button GoOn(Action click) => Button("Continue", click, width: 640);

    private static Button Watch(Action click)
    {
        var button = VideoButton(click, out var words, 640, 176);
        words.SetLocalization("Watch", "Watch");
        return button;
    }

    private void Confirm() => ConfirmAsync().Forget();

    private async Task ConfirmAsync()
    {
        if (_onWatch != null)
            await _onWatch();
        // The awaited callback can take as long as a video, and the popup may already be leaving
        // by then. The check keeps it from being closed a second time.
        if (!IsLeaving)
            Close();
    }

    private void ClosePopup()
    {
        // Called here and not in ConfirmAsync, so the owner can tell a refusal from a press of the
        // button.
        _closeLogic?.Invoke();
        Close();
    }
}
