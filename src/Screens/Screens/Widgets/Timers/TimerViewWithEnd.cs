/*
 * Extends the timer with an end state, entered at one second or less and left as soon as more time
 * is reported. UpdateText picks the text, while _playedEndScenario makes each scenario run once
 * per change of state instead of on every update.
 */
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;

namespace Quillfen.Nelvora.Common;

/// <summary>Says at the end that it is over, and takes it back when there is time again.</summary>
public class TimerViewWithEnd(LocalizedText text, TimeFormatterKind timeFormatter = TimeFormatterKind.CountdownFormatter)
    : TimerView(text, timeFormatter)
{
    public string timeEndKey = "", timeEndDefaultValue = "Finish";
    public bool displayFinishInTimer = true;
    public ScenarioBase? _scenarioToPlayOnEnd, _scenarioToPlayOnResume;

    private bool _playedEndScenario;

    public override void UpdateText(TimeSpan value)
    {
        // 1.5 seconds still count as running, exactly 1 as over.
        if (value.TotalSeconds > 1)
        {
            Resume();
            base.UpdateText(value);
            return;
        }
        if (displayFinishInTimer)
            Text.SetLocalization(timeEndKey, timeEndDefaultValue);
        else
            base.UpdateText(value);
        if (_scenarioToPlayOnEnd == null || _playedEndScenario)
            return;
        _playedEndScenario = true;
        _scenarioToPlayOnEnd.ExecuteSafe();
    }

    /// <summary>
    /// Plays the resume scenario only if the end scenario has played before, so a timer that starts
    /// normally triggers nothing.
    /// </summary>
    private void Resume()
    {
        if (!_playedEndScenario)
            return;
        _playedEndScenario = false;
        _scenarioToPlayOnResume.ExecuteSafe();
    }
}
