/*
 * Two popups frame a season. The start popup leads on to the main popup whichever button closes
 * it. The end popup serves two cases, told apart by IsBeforeItsTime: the season is over, or the
 * player has filled the pass while it still runs. Both pass their data to the base class through
 * Take and name the pressed button when they close.
 */
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Common;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.NelvoPassV2.Data;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>A season begins.</summary>
public sealed class NelvoPassStartPopupView : SeasonPassPopupView<NelvoPassEventPopupViewData>, IPopupDataInitializable<NelvoPassEventPopupViewData>
{
    private readonly TimerView _timerView;

    [Template("NelvoPassStartPopup")]
    public NelvoPassStartPopupView() : base(NelvoPassAnalyticsType.StartPopupClicked, NelvoPassAnalyticsType.StartPopupClosed) => BuildMoment(
        "Season Pass", SeasonPassScenery.Treasure(860), () => GoOn("x"),
        _timerView = Timer(330, TimeFormatterKind.LegacyDurationFormatter).Top(400),
        FeastMessage("Win levels, go step by step, and take a reward at each!").Whole,
        Button("Let's go!", () => GoOn("continue")).Bottom(FeastButton));

    [Sample("passStart")]
    public static NelvoPassEventPopupViewData Sample() => new("", "", SamplePass.TimeLeft);

    public void Initialize(NelvoPassEventPopupViewData data)
    {
        // Comes first, since GoOn reads the pass id from Data.
        Take(data);
        _timerView.BindTimer(data.TimeLeft);
    }

    private void GoOn(string button)
    {
        // The two ways out differ only in the name given here, "x" or "continue".
        CloseBy(button);
        SignalBus.Get<NelvoPassShowMainPopupSignal>().Invoke(Data.Id, NelvoPassLiveOpConst.EventStarted);
    }
}

/// <summary>Shown when the season is over, or when the player has reached everything.</summary>
public sealed class NelvoPassEndPopupView : SeasonPassPopupView<NelvoPassEventPopupViewData>, IPopupDataInitializable<NelvoPassEventPopupViewData>
{
    /// <summary>
    /// Starts with the words for a finished season; Initialize replaces them if the season still
    /// runs.
    /// </summary>
    private readonly LocalizedText _words;
    private readonly TimerView _timeLeft;

    [Template("NelvoPassEndPopup")]
    public NelvoPassEndPopupView() : base(NelvoPassAnalyticsType.EndPopupClicked, NelvoPassAnalyticsType.EndPopupClosed) => Build(
        "Season Pass", 1230, () => CloseBy("x"),
        SceneHeader(SeasonPassScenery.Picture, 600, SeasonPassScenery.Sky, Twinkles(700, 300)),
        _words = Label("The season is over. The next one brings new rewards!", LargeInk, 840, lines: 3).Top(646),
        _timeLeft = Timer(290, TimeFormatterKind.LegacyDurationFormatter).Top(870),
        Button("Continue", () => CloseBy("continue")).Bottom(64));

    [Sample("passFull")]
    public static NelvoPassEventPopupViewData Full() => new("", "", SamplePass.TimeLeft);

    public void Initialize(NelvoPassEventPopupViewData data)
    {
        Take(data);
        // A countdown makes sense only while time is left. After the end it is hidden and never
        // bound.
        _timeLeft.SceneObject.Active = data.IsBeforeItsTime;
        if (!data.IsBeforeItsTime)
            return;
        // The English sentence is both key and text. It breaks off after "in" because the timer
        // below completes it.
        const string Words = "You filled the whole pass! The season ends in";
        _words.SetLocalization(Words, Words);
        _timeLeft.BindTimer(data.TimeLeft);
    }
}
