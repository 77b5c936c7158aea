/*
 * Shows the time left for doubled rewards, and a tag that explains them. While enabled, the timer
 * asks the service on each tick of the shared seconds update; when no time is left, it asks for
 * the play button to be refreshed instead of changing its text. The tag works on its own and opens
 * a text bubble at its place when pressed.
 */
using Core.Signal;
using Nelvora.Core.Ticking;
using Nelvora.Game.Lobby;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Tooltip.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.RewardMultiplier.UI;

/// <summary>How long levels still pay twice.</summary>
public sealed class MultiplierTimer : Component
{
    private readonly SecondsToWatchFormatHandler _watch = new();
    private readonly LocalizedText timerText;
    private IRewardMultiplierService _service = null!;

    public MultiplierTimer() => Group(220, 60, timerText = Label("", Number.At(40), 220)).With(this);

    [Inject]
    public void Construct(IRewardMultiplierService service) => _service = service;

    protected override void OnEnable() => UpdateRunner.SecondsUpdate += Tick;
    protected override void OnDisable() => UpdateRunner.SecondsUpdate -= Tick;
    /// <summary>
    /// Fills the label at once; otherwise it would stay empty until the next second.
    /// </summary>
    protected override void OnStart() => Tick();

    private void Tick()
    {
        // A second that has begun to run out isn't counted: 59.9 seconds are formatted as 59. With
        // no time left, the signal is repeated at each tick until the timer is disabled.
        if (_service.TryGetRemainingSeconds(out var remaining))
            timerText.SetNonLocalizedText(_watch.Format(Math.Floor(remaining.TotalSeconds)));
        else
            SignalBus.Get<RefreshPlayButtonUISignal>().Invoke();
    }
}

/// <summary>An "x2" that explains itself when it is tapped.</summary>
public sealed class RewardMultiplierInfoButton : Component
{
    public RewardMultiplierInfoButton() => Pressable(Tag("x2", 130, Orange, 86).Whole, "x2", OnPress).SceneObject.With(this);

    private void OnPress() => CreateTextDynamicBubbleDisplayerWithLocalizedTextCommand.CreateDynamicBubbleDisplayer(
        LocalizationUtil.GetTranslation("X2_REWARD_PRE_LEVEL_EXPLANATION"), SceneObject, 3, 3).Execute();
}
