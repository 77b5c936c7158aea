/*
 * Lays out the pre-level popup and holds the small methods that switch its parts. The constructor
 * builds all variants at once, with difficulty tags and buttons stacked in the same places.
 * Activate in the other half then calls ShowDifficulty, ShowSeconds and ShowButton to fill the
 * popup and choose what is visible.
 */
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.PreLevel;

public sealed partial class PreBoosterPopUp
{
    private readonly LocalizedText _levelText, _timeText, _hardText, _superHardText;
    /// <summary>
    /// They share one place and one handler and differ in their text, so only one may be active at
    /// a time. What a press does follows from the arguments' Location, not from the button.
    /// </summary>
    private readonly SceneObject _play, _restart, _continue;

    [Template(ScreenName)]
    public PreBoosterPopUp() =>
        Screen(
            BackGroundImage = Shade(),
            PopUpContainer = Popup("Ready?", 1260, OnCloseButtonDown,
                Header(500,
                    Group(620, 220, HolePicture(620, 220)).Bottom(30),
                    Icon("donut", 190).At(-230, 10), Icon("apple", 170).At(230, 20), Icon("duck", 210).At(0, 60)),
                _levelText = Label("", LargeInk, 820).Top(560),
                _hardText = Tag("Hard", 240, Red, 86).Top(470).Off(),
                _superHardText = Tag("Super hard", 360, Violet, 86).Top(470).Off(),
                Card(Cream, 760, 190,
                    Icon("timer", 120).Left(60), Label("Time", SmallInk, 400, align: -1).At(60, 40), _timeText = Label("", LargeInk, 400, align: -1).At(60, -24)).Top(690),
                _play = Button("Play", OnPlayButtonDown, Green, 640, 200).Bottom(80),
                _restart = Button("Try again", OnPlayButtonDown, Green, 640, 200).Bottom(80).SceneObject.Off(),
                _continue = Button("Continue", OnPlayButtonDown, Green, 640, 200).Bottom(80).SceneObject.Off()))
            .With(this);

    /// <summary>
    /// Sets both tags each time, so a reopened popup keeps nothing from the last level. Other
    /// states hide both.
    /// </summary>
    private void ShowDifficulty(PreBoosterHeaderState state) =>
        (_hardText.Whole.Active, _superHardText.Whole.Active) = (state == PreBoosterHeaderState.Hard, state == PreBoosterHeaderState.SuperHard);

    /// <summary>
    /// Minutes and two-digit seconds, for durations under an hour: 90 gives 1:30.
    /// </summary>
    private void ShowSeconds(int seconds) => _timeText.SetNonLocalizedText($"{TimeSpan.FromSeconds(seconds):m\\:ss}");

    /// <summary>
    /// Each location lights exactly one button: Lobby shows Play, FailScreen shows Try again,
    /// WinScreen shows Continue.
    /// </summary>
    private void ShowButton(PreBoosterPopUpLocation location) => (_play.Active, _restart.Active, _continue.Active) =
        (location == PreBoosterPopUpLocation.Lobby, location == PreBoosterPopUpLocation.FailScreen, location == PreBoosterPopUpLocation.WinScreen);
}
