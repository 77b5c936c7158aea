/*
 * Shows remaining seconds on a timer's label, in the chosen watch format. Initialize prepares the
 * formatter and the bold text; UpdateRemainingSeconds writes each new value.
 */
using Nelvora.Engine.Motion;
using Nelvora.Game.Presentation.Localization;
using Quillfen.Nelvora.Localization;

namespace Nelvora.Game.Lobby;

/// <summary>Days and hours, or whatever the format makes of them. Only the gallery shows it.</summary>
public class SecondsToWatchTimerUI(
    LocalizedText? label = null, WatchFormatType watchFormatType = WatchFormatType.Default, Animator? clockAnimation = null)
    : TimerUI(label, clockAnimation)
{
    private SecondsToWatchFormatHandler? secondsToWatchFormatHandler;

    public override void Initialize()
    {
        secondsToWatchFormatHandler = new SecondsToWatchFormatHandler(counter);
        LocalizationUtil.LocalizeTextMaterialBold(counter);
    }

    /// <summary>
    /// Makes the formatter itself if Initialize hasn't run yet. A later Initialize replaces it with
    /// a new one.
    /// </summary>
    public void UpdateRemainingSeconds(int seconds) =>
        (secondsToWatchFormatHandler ??= new SecondsToWatchFormatHandler(counter)).Update(seconds, watchFormatType);
}
