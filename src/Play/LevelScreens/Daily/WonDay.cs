using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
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
    /// <summary>Of the way home, above the screen's lower edge.</summary>
    public const float ButtonBottom = 260;

    private readonly LocalizedText _date = Label("", Title.At(70), 960);

    /// <param name="prize">What the day has paid.</param>
    public WonDay(SceneObject prize)
    {
        SceneObject title, calendar;
        Group(PopupWidth, 1180,
            calendar = Group(520, 520, Glow(900).At(0, 0), Icon("calendar", 400).At(0, 0)).Top(190),
            title = Ribbon("Day won!", 900, height: 180).Whole.Top(0),
            _date.Top(730),
            prize.Top(850))
            .At(0, 70).With(this);
        Arrival = [Hide(title, _date, prize), Sound(SoundFxType.Win), Pop(calendar, 0.4f), Show(title), Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)), Pop(_date), Pop(prize)];
    }

    public ScenarioBase Arrival { get; }

    public void SetDay(int day, int month) => _date.SetNonLocalizedText(LocalizationUtil.GetLocalizedDay("MONTH_DAY_COMPLETED", day, month));
}
