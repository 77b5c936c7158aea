/*
 * Shows the pass in the lobby as an icon with a progress bar, and plays the arrival of new cups on
 * it. The bar is either set at once, by Initialize or ShowAtOnce, or moved by ShowLobbyAnimation,
 * which waits for the cup's flight, then the pulse of the tile, then the bar. The durations come
 * from the injected configuration.
 */
using Modules.NelvoPass.Scripts.Logic.Data;
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Engine.Views;
using Nelvora.Game.LiveOps;
using Nelvora.Game.Lobby.Icons;
using Nelvora.Game.Lobby.Widgets;
using Nelvora.Game.Presentation.ProgressBars;
using Nelvora.Game.Presentation.Scenarios;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.WeeklyPass.Lobby;

/// <summary>The way to the weekly pass, with a bar on which new cups land. Only used if <c>NelvoPassConfigData.enabled</c> is true.</summary>
public sealed class NelvoPassLobbyButton : EventIcon
{
    public const string Address = "NelvoPassLobbyButton";

    private readonly LobbyJumpToButtonElement _cup = new(new LobbyJumpToButtonAnimationSo(new Vector2(-300, 0), 300), "trophy");
    private readonly ProgressBarComponent _bar;
    /// <summary>
    /// The defaults serve until Receive is called, and stay if the service has no configuration to
    /// give.
    /// </summary>
    private NelvoPassLobbyAnimationConfig _timings = new();

    [Template(Address)]
    public NelvoPassLobbyButton() : base("trophy", "NELVO_PASS_NAME")
    {
        Tile.Add(TileBar(out _bar));
        SceneObject.Add(_cup.At(0, 0));
    }

    [Sample("weeklyPassIcon")]
    public static SceneObject Sample()
    {
        var icon = new NelvoPassLobbyButton();
        icon.ShowAtOnce(new(NelvoPassStepProgressType.GIFTSTEPS, 2, 5, 8));
        return icon.SceneObject;
    }

    [Inject]
    public void Receive(ILobbyAnimationConfigService timings) => _timings = timings.GetNelvoPassLobbyAnimationConfig() ?? _timings;

    protected override string Call => IconData is EventIconData { IsOver: true } ? "FINISHED" : "";

    public override void Initialize(IIconData data)
    {
        base.Initialize(data);
        // Details of another type, or none, leave the bar as it is.
        if ((data as EventIconData)?.Details is NelvoPassStepProgressInfo progress)
            ShowAtOnce(progress);
    }

    /// <summary>Does the same as with a connection, since opening the pass checks for one anyway.</summary>
    public override void OnClickOffline() => OnClickOnline();

    /// <summary>
    /// The upper end is at least 1, so a step that needs 0 cups still gives the bar a range that
    /// isn't empty.
    /// </summary>
    public void ShowAtOnce(NelvoPassStepProgressInfo progress) => _bar.SetProgress(progress.CollectedCups, 0, Math.Max(progress.NeededCups, 1));

    /// <summary>The bar of a completed step stays full until the player opens the pass.</summary>
    public async Task ShowLobbyAnimation(NelvoPassStepProgressInfo before, NelvoPassStepProgressInfo now)
    {
        await _cup.PlayAnimation();
        // Built for each run and not in the constructor, so that it uses the duration injected
        // later.
        ScenarioBase grows = [Steps.Pulse(Tile, 1.25f, _timings.buttonScaleDuration)];
        await grows.ExecuteCommandsSafe();
        _bar.MoveAlwaysFor(_timings.progressLoadDuration);
        // Type and index must both match, because cup counts of different steps can't be compared.
        // From 5 of 8 to 7 in the same step the bar moves from 5 to 7. If the next step has begun
        // with 1 cup, it moves from 5 to 8 and not back to 1.
        var isSameStep = (before.MainStepProgressType, before.StepIndex) == (now.MainStepProgressType, now.StepIndex);
        await _bar.ShowProgressAsync(before.CollectedCups, isSameStep ? now.CollectedCups : before.NeededCups, 0, Math.Max(before.NeededCups, 1));
    }
}
