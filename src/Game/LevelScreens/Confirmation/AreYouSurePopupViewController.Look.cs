/*
 * Builds the popup's objects once and fills them from the component data of each step. The four
 * main buttons lie on the same spot and share one handler, so ShowButton decides which is seen,
 * while MainButtonAction in the view data decides what a press does. Describe picks icon and
 * sentence for the content. The two scenarios take turns, each hiding the other's part before
 * popping its own.
 */
using Nelvora.Core;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public sealed partial class AreYouSurePopupViewController
{
    private readonly LocalizedText _stripText, _headerText, _contentText, _priceText;
    private readonly Image _contentIcon;
    private readonly SceneObject _closeButton, _playOnButton, _moreTimeButton, _freeButton, _quitButton;
    private readonly ScenarioBase _stripScenario, _popupScenario;

    [Template("AreYouSurePopup")]
    public AreYouSurePopupViewController()
    {
        SceneObject strip, panel, popup;
        Screen(
            Shade(),
            strip = _stripText = Ribbon("", PopupWidth, Red, 190).At(0, 120),
            popup = Group(PopupWidth, 1300,
                panel = Panel(PopupWidth, 1180,
                    Header(600, _contentIcon = Icon("heart", 340).At(0, -30)),
                    _contentText = Label("", LargeInk, 820, lines: 2).Top(660),
                    _playOnButton = Button("Play on", OnMainButtonClicked, Green, 700, 200, "coin").Bottom(90),
                    _moreTimeButton = Button("More time", OnMainButtonClicked, Green, 700, 200, "coin").Bottom(90),
                    _freeButton = Button("Free!", OnMainButtonClicked, Green, 640, 200).Bottom(90),
                    _quitButton = Button("Quit", OnMainButtonClicked, Red, 640, 200).Bottom(90),
                    _priceText = Tag("", 190, Orange, 86).Bottom(258, 290)).Bottom(0),
                _headerText = Ribbon("", PopupWidth, height: 164).Top(40),
                _closeButton = IconButton("close", OnXButtonClicked, Red, 120).Top(0, 440)).At(0, 0))
            .With(this);

        // ShowStrip awaits this scenario, so the 0.9 seconds also hold back the step that follows
        // the strip.
        _stripScenario = [Hide(popup), Sound(SoundFxType.Fail), Pop(strip), Wait(0.9f), Hide(strip)];
        _popupScenario = [Hide(strip), Pop(popup)];
        popup.Name = panel.Name;
    }

    /// <summary>
    /// Comes out as the clock, "Get 30 more seconds!" and the "More time" button with 40 on its
    /// price tag.
    /// </summary>
    [Sample("failTime")]
    public static AreYouSureViewData OutOfTime() => Sample(AreYouSureReason.OutOfTime, AreYouSureContentType.OutOfTime, new OutOfTimeContentTypeData(30, GameState.NORMALSEQUENCE));

    /// <summary>
    /// The reason is OutOfSpace, yet the bomb text appears, because Describe goes by the content
    /// type. ShowButton treats OutOfSpace and Bomb alike.
    /// </summary>
    [Sample("failBomb")]
    public static AreYouSureViewData Bomb() => Sample(AreYouSureReason.OutOfSpace, AreYouSureContentType.HoleBomb, null);

    /// <summary>
    /// QuitLoseLife has no case of its own in Describe, so it gets the heart and "You will lose a
    /// life!". The price is hidden.
    /// </summary>
    [Sample("quit")]
    public static AreYouSureViewData Quit() => Sample(AreYouSureReason.Quit, AreYouSureContentType.QuitLoseLife, null);

    /// <summary>
    /// The content stands last in the step because ShowContent pops the popup; button and header
    /// are filled by then.
    /// </summary>
    private static AreYouSureViewData Sample(AreYouSureReason reason, AreYouSureContentType type, IAreYouSureContentTypeData? content) => new()
    {
        AreYouSureSteps = [new([
            new AreYouSureButtonComponentData(40, reason, "", "", GameState.NORMALSEQUENCE, type, false),
            new AreYouSurePopupComponentData(false, reason, "ays_header", "Are You Sure?", LevelDifficulty.Normal),
            new AreYouSureContentComponentData(type, content)])],
    };

    /// <summary>
    /// Without the free key exactly one button shows: "Quit" for Quit, "More time" for OutOfTime,
    /// "Play on" for the other two reasons. Reason Bomb with the free key leaves just "Free!" and
    /// no price.
    /// </summary>
    private void ShowButton(AreYouSureButtonComponentData button)
    {
        // Free is known by the text key, not by a cost of 0, so whoever builds the data must use
        // this very key.
        var isFree = button.ButtonLocalizationKey == "bomb_exploded_button_free";
        _quitButton.Active = button.Reason == AreYouSureReason.Quit;
        _moreTimeButton.Active = button.Reason == AreYouSureReason.OutOfTime;
        _freeButton.Active = isFree;
        // The pattern covers both reasons as a whole, so !isFree holds for Bomb as well.
        _playOnButton.Active = !isFree && button.Reason is AreYouSureReason.OutOfSpace or AreYouSureReason.Bomb;
        _priceText.Whole.Active = !isFree && button.Reason != AreYouSureReason.Quit;
        _priceText.SetNonLocalizedText($"{button.ReviveCost}");
    }

    private void Describe(AreYouSureContentComponentData content)
    {
        // The first fitting case wins, so the order matters: out-of-time data beats the content
        // type, and QuitGeneral shows the home icon even when its data is
        // AreYouSureContentTypeData.
        var (icon, text) = content switch
        {
            { ContentData: OutOfTimeContentTypeData } => ("clock", ""),
            { ContentType: AreYouSureContentType.HoleBombFree } => ("shield", "This bomb didn't count. Play on!"),
            { ContentType: AreYouSureContentType.HoleBomb or AreYouSureContentType.Dynamite or AreYouSureContentType.HoleBombReviveReward } =>
                ("shield", "Shake the bomb off and play on!"),
            { ContentType: AreYouSureContentType.QuitGeneral } => ("home", "Your progress in this level will be lost."),
            { ContentData: AreYouSureContentTypeData } => ("gift", "You will lose what you have collected!"),
            _ => ("heart", "You will lose a life!"),
        };
        _contentIcon.Sprite = Picture(icon);
        // The clock case left its text empty, since this sentence needs the seconds. The others
        // use their English sentence as key and as default text.
        if (content.ContentData is OutOfTimeContentTypeData time)
            _contentText.SetLocalization("ays_more_seconds", "Get {0} more seconds!", time.ReviveSeconds);
        else
            _contentText.SetLocalization(text, text);
    }
}
