/*
 * Shows the time left in the event or in the league, and a text once it has run out. Tick reads
 * the masters' state afresh on each SecondsUpdate, so this component keeps no count of its own
 * that could drift.
 */
using Nelvora.Core.Ticking;
using Nelvora.Features.Masters.Boards;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Features.Masters.Screens;

/// <summary>Counts down to the end of the masters' event, or of their league.</summary>
public sealed class NelvoMasterTimer : Component
{
    private readonly bool _isOfEvent;
    private readonly TimerView _timerUI = Timer(280, TimeFormatterKind.LegacyDurationFormatter);
    private readonly LocalizedText timerText = Label("FINISHED", SmallWords, 250);
    private NelvoMasterController _masters = null!;

    public NelvoMasterTimer(bool isOfEvent)
    {
        _isOfEvent = isOfEvent;
        Group(280, 60, _timerUI.At(0, 0), timerText.At(0, 0)).With(this);
    }

    [Inject]
    public void Inject(NelvoMasterController masters) => _masters = masters;

    /// <summary>Used in the gallery, which has no masters' levels.</summary>
    internal void ShowSample(TimeSpan left)
    {
        // Tick needs the masters' state, so the sample switches the component off and binds a
        // fixed time instead.
        Enabled = false;
        timerText.SceneObject.Active = false;
        _timerUI.BindTimer(new() { Value = left });
    }

    protected override void OnStart()
    {
        UpdateRunner.SecondsUpdate += Tick;
        // Draws at once instead of waiting for the next SecondsUpdate.
        Tick();
    }

    /// <summary>
    /// The event is static, so a handler left on it would keep this component alive and ticking
    /// after its end.
    /// </summary>
    protected override void OnDestroy() => UpdateRunner.SecondsUpdate -= Tick;

    private void Tick()
    {
        var state = _masters.State;
        var seconds = _isOfEvent ? state.SecondsLeft : state.LeagueSecondsLeft;
        _timerUI.SceneObject.Active = seconds > 0;
        timerText.SceneObject.Active = seconds <= 0;
        // Exactly 0 counts as over. A league timer without a valid league shows a dash, since no
        // league has finished.
        if (seconds > 0)
            _timerUI.UpdateTimerText(seconds);
        else if (_isOfEvent || state.HasValidLeague)
            timerText.SetLocalization("FINISHED", "Finished");
        else
            timerText.SetNonLocalizedText("-");
    }
}
