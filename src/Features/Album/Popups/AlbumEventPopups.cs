/*
 * Defines the popups that mark the stages of an album season: unlocked, first packs, ended, and a
 * new album or round. They mostly just pass a page name, texts and a picture to their common base
 * class, while static methods with a template or sample name create them or their example data.
 * Only the start popup adds something of its own, a badge with the round, which its Initialize
 * updates after the base has taken the rest of the data.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Nelvora.Game.Screens.Samples;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>The player's first album.</summary>
public sealed class AlbumUnlockPopupView() : CardsSpecialEventPopupViewBase(
    "album_unlocked", "Your album!", "Collect cards, fill sets and win a grand prize", "Continue", Fan(), promised: null)
{
    /// <summary>Three cards fly out of an open pack.</summary>
    internal static SceneObject Fan() => Group(0, 0,
        Flying("cardGuitar", Violet, -300, 390, 17), Flying("cardFireflyJar", Blue, 300, 390, -17), Flying("cardMarshmallow", Orange, 0, 480, 0),
        Icon("albumPack", 800).At(0, -170), Twinkles(1000, 1100).At(0, 150)).At(0, 0);

    /// <summary>
    /// The outer group holds the place, so the card inside can tilt and float around it. The phase
    /// comes from x, which keeps the three cards from moving in step: -300 gives about -0.33, 0
    /// gives 0 and 300 gives about 0.33.
    /// </summary>
    private static SceneObject Flying(string picture, Look frame, float x, float y, float turn)
    {
        var card = Card(frame, 380, 412, Icon(picture, 371).At(0, 0)).Turn(turn);
        return Group(380, 412, card.At(0, 0).With(new Floating(height: 16, seconds: 2.6f, phase: x / 900))).At(x, y);
    }

    [Template("AlbumUnlockPopup")] public static SceneObject Create() => new AlbumUnlockPopupView();
    [Sample("albumUnlocked")] public static CardsSpecialEventPopupViewData Sample() => new(RewardsData: null, "");
}

/// <summary>The first packs of a season.</summary>
public sealed class AlbumPacksPopupView() : CardsSpecialEventPopupViewBase(
    "starter_pack", "A present!", "Your first cards are here. Have a look!", "Open",
    EveningSurprise(GiftPattern.Cards, Violet, Orange, "fox", "penguin"))
{
    [Template("AlbumPacksPopup")] public static SceneObject Create() => new AlbumPacksPopupView();

    /// <summary>
    /// Two different packs, so the sample shows how several rewards are laid out.
    /// </summary>
    [Sample("albumPacks")]
    public static CardsSpecialEventPopupViewData Sample() =>
        new(new([new GenericRewardPackData("silver", 1), new GenericRewardPackData("gold", 1)]), "");
}

/// <summary>The season is over.</summary>
public sealed class AlbumEndPopupView() : CardsSpecialEventPopupViewBase(
    "end_event_popup", "The album closes", "Thank you for collecting! The next album is on its way.", "OK", Icon("cards", 270))
{
    [Template("AlbumEndPopup")] public static SceneObject Create() => new AlbumEndPopupView();
    /// <summary>
    /// The season's end brings no rewards, so the sample has none.
    /// </summary>
    [Sample("albumEnd")] public static CardsSpecialEventPopupViewData Sample() => new(RewardsData: null, "");
}

/// <param name="Round">The round of the season, counted from 1.</param>
/// <param name="SpecialEventData">Includes the contents of the grand prize.</param>
public sealed record CardsEventStartPopupViewData(int Round, CardsSpecialEventPopupViewData SpecialEventData);

/// <summary>Announces a new album, or a new round of the same one.</summary>
public class CardsEventStartPopupView : CardsSpecialEventPopupViewBase, IPopupDataInitializable<CardsEventStartPopupViewData>
{
    /// <summary>
    /// Empty until InitializeRoundBadge sets the text.
    /// </summary>
    private readonly LocalizedText _roundtext = Tag("", 330, Blue, 84);

    /// <summary>
    /// Serves both a new album and a new round, which differ only in page name and words. The badge
    /// is added after the base constructor has built the popup, and it stays switched off until the
    /// round is known.
    /// </summary>
    protected CardsEventStartPopupView(string pageName, string title, string words) : base(
        pageName, title, words, "Continue", TreasureOnStand("treasureBackpack", 760).At(0, 230), promised: new(700, 230, Stand.Cushion)) =>
        SceneObject.Add(_roundtext.Top(400).Off().Whole);

    /// <summary>
    /// The constructor is protected, so other code gets this popup from the static methods here.
    /// </summary>
    [Template("AlbumStartPopup")]
    public static SceneObject NewAlbum() => new CardsEventStartPopupView("new_album", "A new album!", "Fill it and win this grand prize!");

    [Template("AlbumRecompletionPopup")]
    public static SceneObject NewRound() =>
        new CardsEventStartPopupView("new_round", "Once more!", "You filled it! Fill a new one, and win the grand prize again");

    /// <summary>
    /// Returns a whole popup instead of data, since it has to initialize and show the popup by
    /// itself. That waits until the object is shown. Round 2 is used because round 1 would leave
    /// the badge hidden.
    /// </summary>
    [Sample("albumNewRound")]
    public static SceneObject Sample()
    {
        var popup = new CardsEventStartPopupView("new_round", "Once more!", "You filled it! Fill a new one, and win the grand prize again");
        return popup.SceneObject.With(new WhenShown(() =>
        {
            popup.Initialize(
                new CardsEventStartPopupViewData(2, new(new([new GenericRewardData(GenericRewardData.Basic, 0, (int)GiftType.Coin, 1500)]), "")));
            popup.ShowAsync().Forget();
        }));
    }

    /// <summary>
    /// The first call goes to the base class's overload, which takes the special event data. The
    /// badge belongs to this class and is handled separately.
    /// </summary>
    public void Initialize(CardsEventStartPopupViewData data)
    {
        Initialize(data.SpecialEventData);
        InitializeRoundBadge(data.Round);
    }

    /// <summary>
    /// In round 1 there is nothing to count yet, so the badge stays hidden. From round 2 on it
    /// appears, with the number filled in for {0}, as in "Round 2".
    /// </summary>
    private void InitializeRoundBadge(int round)
    {
        _roundtext.Whole.Active = round > 1;
        _roundtext.SetLocalization("cards_recompletepopup_round_X", "Round {0}", round);
    }
}
