/*
 * Shows how many seconds the player would get for going on, both in the picture and in the title
 * below it. The constructor builds the view with a title that has no number yet, and
 * TrySetContentView then fills in both from the data.
 */
using Nelvora.Core;
using Nelvora.Game.LevelScreens.Fail;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

/// <summary>Offers more seconds.</summary>
public sealed class OutOfTimeAreYouSureContentView : AreYouSureContentViewBase
{
    private const string dailyPuzzleKey = "ays_more_seconds_daily", dailyPuzzleDefaultValue = "Get {0} more seconds for this puzzle!";
    private const string normalLevelKey = "ays_more_seconds", normalLevelDefaultValue = "Get {0} more seconds!";

    private readonly LocalizedText titleText;
    private readonly MoreTime reviveSecondsText = new();

    public OutOfTimeAreYouSureContentView() => Group(Width, PictureHeight,
        Setback.NeedsTime(reviveSecondsText),
        titleText = Below(normalLevelDefaultValue)).With(this);

    public override Task<bool> TrySetContentView(IAreYouSureContentTypeData? data)
    {
        // Null or data of another type gives false, on which AreYouSureContentComponentView
        // destroys this view.
        if (data is not OutOfTimeContentTypeData { ReviveSeconds: var seconds } time)
            return Task.FromResult(false);
        reviveSecondsText.Show(seconds);
        // Every state other than NORMALSEQUENCE gets the words for a daily puzzle. With 30 seconds
        // the normal default reads "Get 30 more seconds!".
        if (time.GameState == GameState.NORMALSEQUENCE)
            titleText.SetLocalization(normalLevelKey, normalLevelDefaultValue, seconds);
        else
            titleText.SetLocalization(dailyPuzzleKey, dailyPuzzleDefaultValue, seconds);
        return Task.FromResult(true);
    }
}
