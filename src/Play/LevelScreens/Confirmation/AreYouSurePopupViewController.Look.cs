/*
 * Builds the popup's scene once, in the constructor, and hands its pieces to the component views
 * that the other half of the class drives. Strip, popup, road variants and buttons all exist from
 * the start and are switched on and off, while content views are made from the table in
 * ContentViews. ShowWayOut then fits the closing button to the content shown. The constructor runs
 * before Construct injects the game, so nothing in it may read the game state directly.
 */
using Data.DataBaseNS;
using Nelvora.Core;
using Nelvora.Engine.Views;
using Nelvora.Game.LevelScreens.Fail;
using Nelvora.Game.LevelScreens.Offers;
using Nelvora.Game.Lobby.Currencies;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.AreYouSureV2.Runtime;

public sealed partial class AreYouSurePopupViewController
{
    private const float HeaderHeight = AreYouSureContentViewBase.PictureHeight, Height = HeaderHeight + 520;

    private readonly AreYouSureStripComponentView _stripComponent;
    private readonly AreYouSurePopupComponentView _popupComponent;
    private readonly AreYouSureButtonComponentView _buttonComponent;
    private readonly AreYouSureContentComponentView _contentComponent;
    private readonly AreYouSureTapToSeeTheBoardComponentView _tapToSeeTheBoard;
    /// <summary>
    /// The close button is an empty group around the cross and the give-up button, so hiding it for
    /// a free bomb removes both at once.
    /// </summary>
    private readonly SceneObject _covers, _closeButton, _cross, _giveUp;

    private readonly AreYouSureBannerViewController _bannerViewController = new();
    private readonly CoinVisualizer _coins = new(330);

    [Template("AreYouSurePopup")]
    public AreYouSurePopupViewController()
    {
        SceneObject shade, strip, popup, normal, masters, hard, superHard, content;
        var (title, stripText) = (PopupTitle(), Ribbon("", PopupWidth, Red, 190));
        _buttonComponent = new(OnMainButtonClicked, OnAdsShown);
        // Only the normal road starts visible. Popup and strip start switched off, because their
        // own scenarios pop them up when a step needs them.
        _covers = Screen(
            shade = Shade(),
            popup = Popup(title, Height, close: null,
                normal = EveningRoad(HeaderHeight), masters = EveningRoad(Orange, HeaderHeight).Off(), hard = EveningRoad(Red, HeaderHeight).Off(),
                superHard = EveningRoad(SuperHard, HeaderHeight).Off(),
                content = Group(PopupWidth, HeaderHeight).Top(0),
                _buttonComponent.Bottom(76), _bannerViewController.Bottom(-450)).At(0, 60).Off(),
            strip = stripText.Whole.At(0, 120).Off());
        content.Add(new Ground());
        popup.Add(Pressable(_coins.Whole.AboveRibbon(), "coins", _coins.GetMoreCoin).SceneObject.Off());
        // Both buttons run the same handler and differ only in look; ShowWayOut picks one.
        _cross = Cross(OnXButtonClicked);
        _giveUp = Button("Give up", OnXButtonClicked, Red, 620, 160).SceneObject.Off();
        popup.Add(_closeButton = Group(0, 0, _cross, _giveUp).Fill());
        // The level stays covered also while it can be seen.
        Screen(Glass(), _covers, (_tapToSeeTheBoard = new(shade, _covers)).Bottom(110).Off()).With(this);

        _contentComponent = SceneObject.Add(new AreYouSureContentComponentView(content, ContentViews()));
        // The strip hides itself at the end, after 0.9 seconds in view. The controller waits for
        // the whole scenario before it shows the next step.
        _stripComponent = SceneObject.Add(
            new AreYouSureStripComponentView(stripText, [Sound(SoundFxType.Fail), Pop(strip), Pause(0.9f), Hide(strip)]));
        // Each scenario hides the other three roads before showing its own, so it works whichever
        // road was visible before.
        _popupComponent = SceneObject.Add(new AreYouSurePopupComponentView(title, _coins)
        {
            _popupComponentIn = [Pop(popup)],
            _normalLevelScenario = [Hide(masters, hard, superHard), Show(normal)],
            _nelvoMastersScenario = [Hide(normal, hard, superHard), Show(masters)],
            _hardLevelScenario = [Hide(normal, masters, superHard), Show(hard)],
            _superHardLevelScenario = [Hide(normal, masters, hard), Show(superHard)],
        });
        // The hint lies beside the covers and not inside them, so it needs its own fade. That one
        // runs meanwhile, so both vanish together in 0.15 seconds.
        _hideScenario = [Meanwhile(Fade(_tapToSeeTheBoard, 0, 0.15f)), Fade(_covers, 0, 0.15f)];
    }

    /// <summary>
    /// An offer is declined with a cross. Where the popup says what the player would lose, the button needs a word: a
    /// cross would seem to lead back to the level.
    /// </summary>
    private void ShowWayOut(AreYouSureContentType content)
    {
        // The quit contents are not listed although they name losses too: closing them does lead
        // back to the level, so they keep the cross.
        _giveUp.Active = content is AreYouSureContentType.OutOfTimeLoseLife or AreYouSureContentType.OutOfTimeAchievement
            or AreYouSureContentType.HoleBombLoseLife or AreYouSureContentType.HoleBombAchievement or AreYouSureContentType.DailyPuzzleLoseLife;
        // Exactly one is active. The back key tests the cross, so it does nothing while the
        // give-up button is shown.
        _cross.Active = !_giveUp.Active;
        // With a video the button sits 204 units further down, at -394 instead of -190.
        _giveUp.Bottom(_buttonComponent.HasVideo ? -394 : -190);
    }

    private bool CostsLife => _game.GameState == GameState.NORMALSEQUENCE;

    /// <summary>
    /// Has an entry for every content type that the converters use; a new type needs one here too.
    /// Texts and views are functions, so they are worked out when needed and not while the popup is
    /// built.
    /// </summary>
    private List<ContentTypeToContentView> ContentViews()
    {
        const string loseProgress = "Your progress in this level will be lost.";
        Func<string> shakeOff = static () => "Shake the bomb off and play on!";
        Func<string> loseLife = static () => LifeSystemData.IsInLimitlessLife() ? loseProgress : "You will lose a life!";
        // Must stay a function: CostsLife reads the injected game, which is still null when the
        // constructor calls this method. A daily quest gives the progress text, a normal level the
        // life text unless lives are limitless.
        Func<string> giveUp = () => CostsLife ? loseLife() : loseProgress;
        // The second value says whether a life is really lost. A streak in a normal level names
        // life and streak, but with limitless lives only the streak. Unnamed losses ignore it,
        // because giveUp makes the same test itself.
        Func<AreYouSureLoss, string> loseItems = loss => (loss, CostsLife && !LifeSystemData.IsInLimitlessLife()) switch
        {
            (AreYouSureLoss.Unnamed, _) => giveUp(),
            (AreYouSureLoss.Streak, true) => "You will lose a life and your win streak!",
            (AreYouSureLoss.Streak, false) => "You will lose your win streak!",
            (AreYouSureLoss.Things, true) => "You will lose a life and what you have collected!",
            (AreYouSureLoss.Things, false) => "You will lose what you have collected!",
        };
        return
        [
            Says(AreYouSureContentType.HoleBomb, static () => Setback.Exploded("bomb"), shakeOff),
            Says(AreYouSureContentType.Dynamite, static () => Setback.Exploded("dynamite"), shakeOff),
            new(AreYouSureContentType.HoleBombFree, static () => new FreeBombContentView()),
            new(AreYouSureContentType.HoleBombReviveReward, static () => new AreYouSureRewardsContentView()),
            new(AreYouSureContentType.OutOfTime, static () => new OutOfTimeAreYouSureContentView()),
            Says(AreYouSureContentType.HoleBombLoseLife, static () => Setback.LostToBomb(), loseLife),
            Says(AreYouSureContentType.OutOfTimeLoseLife, static () => Setback.LostToTime(), loseLife),
            Says(AreYouSureContentType.QuitLoseLife, AreYouSureContentTypeView.HeartInArms, loseLife),
            new(AreYouSureContentType.DailyPuzzleLoseLife, static () => new LoseTicketContentView()),
            new(AreYouSureContentType.QuitDailyPuzzle, static () => new LoseTicketContentView()),
            Says(AreYouSureContentType.HoleBombAchievement, "gift", giveUp, loseItems),
            Says(AreYouSureContentType.OutOfTimeAchievement, "gift", giveUp, loseItems),
            Says(AreYouSureContentType.QuitAchievement, "gift", giveUp, loseItems),
            Says(AreYouSureContentType.QuitGeneral, "home", static () => loseProgress),
        ];
    }

    private static ContentTypeToContentView Says(
        AreYouSureContentType type, string lost, Func<string> text, Func<AreYouSureLoss, string>? textWithItems = null) =>
        Says(type, () => AreYouSureContentViewBase.HopingFor(lost), text, textWithItems);

    /// <summary>
    /// The picture is made inside the function, so each view gets its own and none is built for
    /// contents that are not shown.
    /// </summary>
    private static ContentTypeToContentView Says(
        AreYouSureContentType type, Func<SceneObject> picture, Func<string> text, Func<AreYouSureLoss, string>? textWithItems = null) =>
        new(type, () => new AreYouSureContentTypeView(picture(), text, textWithItems));
}
