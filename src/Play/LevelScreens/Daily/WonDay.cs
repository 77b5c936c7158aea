using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Daily;

/// <summary>A day was won: both calendars, the older one too, show it and its prize alike.</summary>
internal sealed class WonDay : Component
{
    private readonly LocalizedText _date = Tag("", 700, Orange, 96);

    /// <param name="prize">The day's prize, on its stand.</param>
    /// <param name="picture">A picture of the puzzle to which the day belongs.</param>
    /// <param name="completion">What the day adds to the picture, before the prize comes.</param>
    public WonDay(SceneObject prize, SceneObject picture, params ReadOnlySpan<BaseCommand> completion)
    {
        SceneObject title, calendar;
        Group(0, 0,
            calendar = Group(640, 640, Glow(1100).At(0, 0), LowStand(1060).At(0, -262), picture.At(0, 0)).At(0, 190),
            title = FeastTitle("Day won!").Whole,
            _date.Top(392),
            prize.At(0, -480))
            .Fill().With(this);
        Arrival =
        [
            Hide(_date.Whole, prize), Sound(SoundFxType.Win), Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)),
            Pop(calendar, 0.4f), .. completion, Meanwhile(Pop(_date.Whole)), Pause(0.15f), Pop(prize),
        ];
    }

    public ScenarioBase Arrival { get; }

    public void SetDay(int day, int month) => _date.SetNonLocalizedText(LocalizationUtil.GetLocalizedDay("MONTH_DAY_COMPLETED", day, month));
}
