/*
 * Shows one of two celebrations, both of which the constructor builds into the same popup.
 * Initialize decides between them by the type of its data: it hides the other scene and title,
 * fills the views and puts the matching animation into _showScenario, so it has to run before the
 * popup is shown. For a set, the set's picture gives way to its cards and then to the reward. For
 * the album, the book opens, the cards fan out and the prize rises from the fold. A tap there
 * shortens the pauses of the animation.
 */
using Modules.CardsLiveOp.Runtime.Data;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Scenarios;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>Celebrates a complete set, whose cards spread out, or the complete album, which opens and releases its prize.</summary>
public sealed class AlbumCompletePopupView : PopupViewBase, IPopupDataInitializable<AlbumCompletePopupData>
{
    /// <summary>
    /// SmallSize is the picture size for several rewards, and LoneSize replaces it when there is
    /// just one.
    /// </summary>
    private const float SetMiddle = 210, LoneSize = 480, TreasureSize = 640, SmallSize = 210, ContentsWidth = 900, CampLowered = 545,
        FriendSize = 280, FriendAside = 400, FriendsGround = -452;

    /// <summary>The album's place, relative to the middle of the cards.</summary>
    private static readonly Vector2 BookPlace = new(0, -600);

    private readonly RewardsHolderView _rewardsHolder = new(640) { PictureSize = SmallSize };
    private readonly PrizeCard _inChest = new(ContentsWidth);
    private readonly StandingRewards _prizeOfSet = new(640, 200, Stand.Cushion);
    /// <summary>
    /// The first two only switch between the scenes and are run by Initialize. The other two are
    /// the animations that _showScenario can be set to.
    /// </summary>
    private readonly ScenarioBase _setCompleteScenario, _albumCompleteScenario, _spreadScenario, _openScenario;
    private readonly SetComponentView _setView = new();
    private readonly SpreadSet _cards = new();
    private readonly CardFan _fan = new(BookPlace);
    private readonly AlbumBook _book = new();
    private readonly SceneObject _words, _treasure;
    /// <summary>
    /// Stays completed after the first tap, so that one tap also ends the pauses that are still to
    /// come.
    /// </summary>
    private readonly TaskCompletionSource _tapped = new();

    [Template("AlbumCompletePopup")]
    public AlbumCompletePopupView()
    {
        // These are assigned inside the tree below, because the scenarios at the end need to refer
        // to them.
        SceneObject set, album, stage, setTitle, albumTitle, confetti, paper, fires, prizeOfSet, prize, light, friends, words, button;
        var (left, right) = (Cannon(68), Cannon(112));
        stage = Group(SetComponentView.Width, SetComponentView.Height, _setView.At(0, 0));
        stage.Transform.LocalScale = new(1.5f);
        // Later children lie in front. The glass that catches taps is above the scenery, and the
        // button comes last, so it can still be pressed.
        Screen(
            set = Group(0, 0,
                NightSky(),
                confetti = Confetti().Off(),
                Glow(1500).At(0, SetMiddle).SceneObject,
                _cards.At(0, SetMiddle),
                stage.At(0, SetMiddle),
                prizeOfSet = Group(0, 0, Tag("You win", 440, Orange, 88).At(0, 190), _prizeOfSet.At(0, 0)).At(0, -650)).Fill(),
            album = Group(0, 0,
                AlbumScreenView.Camp(CampLowered), FeastMeadow.Create(), fires = Group(0, 0).At(0, 0), paper = Confetti().Off(),
                Pressable(Glass(), "album", () => _tapped.TrySetResult()),
                Group(0, 0,
                    light = Burst(1200).At(0, 0).Off(),
                    _fan.At(0, 0),
                    _book.At(BookPlace.X, BookPlace.Y),
                    prize = Group(0, 0, _rewardsHolder.At(0, 0), _treasure = Icon("treasureBackpack", TreasureSize).At(0, 16).SceneObject.Off())
                        .At(0, 0)
                        .Off(),
                    friends = Group(0, 0,
                        Standing(Jumping("fox", FriendSize, phase: 0), -FriendAside, FriendsGround),
                        Standing(Jumping("bear", FriendSize, phase: 0.4f), FriendAside, FriendsGround))
                        .At(0, 0)
                        .Off(),
                    words = Group(
                        0, 0, _words = Tag("You win", 400, Orange, 84).Whole.At(0, 0),
                        Group(0, 0, _inChest.Top(0).SceneObject.Off()).At(0, -40))
                        .At(0, -400)
                        .Off()).At(0, 60),
                Group(0, 0).Corner(Vector2.Zero, -20, 500).With(left), Group(0, 0).Corner(Vector2.UnitX, -20, 500).With(right)).Fill(),
            setTitle = FeastTitle("Set complete!").Whole,
            albumTitle = FeastTitle("Album complete!").Whole,
            button = Button("Collect", Close).Bottom(FeastButton))
            .With(this);
        // The reward and the button are hidden first and shown again at the end. The cards open
        // while the set's picture fades, which makes the picture seem to turn into them.
        _spreadScenario =
        [
            Meanwhile(Emerge(SceneObject, seconds: 0.3f)), Hide(prizeOfSet, button),
            AlbumSounds.Of(SoundFxType.GiftSound), Pop(stage, 0.5f), Pulse(stage, 1.1f), Pause(0.2f),
            Meanwhile(Fade(stage, 0, 0.35f)), Call(_cards.Open), Hide(stage), Show(confetti),
            Pulse(_cards, 1.06f), Show(prizeOfSet), Pop(prizeOfSet), Pause(0.3f), Show(button), Pop(button),
        ];
        var fireworks = Rockets.Over(fires);
        // The book opens alongside the following steps. The first two beats add up to 0.6 seconds,
        // about when its last leaf lands at 0.62, and then the prize rises. The third beat leaves
        // time for the picture to appear before the book fades. Beat is called inside lambdas so
        // that its clock starts when the step is reached, not here.
        _openScenario =
        [
            Hide(button), Meanwhile(Emerge(SceneObject, seconds: 0.3f)),
            Meanwhile(ComeFrom(albumTitle, y: 500, seconds: 0.4f)), Pop(_book.SceneObject, 0.3f),
            Meanwhile(Call(_book.Open)), Call(() => Beat(0.25f)), Meanwhile(Call(_fan.Open)), Call(() => Beat(0.35f)),
            Meanwhile(Pop(light, 0.6f)), Call(() => Rise(prize)), Sound(SoundFxType.Win),
            Call(() => fireworks.ExecuteSafe()), Call(left.Play), Call(right.Play), Show(paper),
            Call(() => Beat(0.25f)), Fade(_book, 0, 0.25f), Meanwhile(Pop(words)), Meanwhile(Pop(friends)), Pop(button),
            Call(left.Play), Call(right.Play),
        ];
        _hideScenario = [Sink(SceneObject)];
        _setCompleteScenario = [Hide(album, albumTitle), Show(set, setTitle)];
        _albumCompleteScenario = [Hide(set, setTitle), Show(album, albumTitle)];
    }

    [Sample("albumSetComplete")] public static AlbumCompletePopupData SetComplete() => SampleAlbum.Complete(CompletionPopupType.SetCompleted);
    [Sample("albumComplete")] public static AlbumCompletePopupData Complete() => SampleAlbum.Complete(CompletionPopupType.AlbumCompleted);

    public void Initialize(AlbumCompletePopupData data)
    {
        // A completed set without view data does not match and takes the other branch, which needs
        // the album's picture and configuration.
        if (data is { Type: CompletionPopupType.SetCompleted, SetViewData: { } set })
        {
            _showScenario = _spreadScenario;
            _setCompleteScenario.ExecuteSafe();
            _setView.Initialize(set);
            _cards.Fill(set);
            _prizeOfSet.SetRewards(data.Reward, default);
            SignalBus.Get<SetCompletedPopupDisplayedSignal>().Invoke(set);
        }
        else
        {
            _showScenario = _openScenario;
            _albumCompleteScenario.ExecuteSafe();
            _book.Picture.Load(data.AlbumThemeImage);
            _fan.Fill(data.LiveOpData.Config.Sets);
            // Set before the rewards are handed over below.
            if (data.Reward?.Rewards.Count == 1)
                _rewardsHolder.PictureSize = LoneSize;
            // Matches only a single chest that has contents. The backpack and the list of those
            // contents then replace the words and the plain reward. An empty chest, several
            // rewards or none go to the ordinary holder as they are.
            if (data.Reward?.Rewards is [GenericRewardChestData { RewardItems.Count: > 0 } chest])
            {
                // The same rewards as on the album's page.
                _words.Active = false;
                _inChest.SceneObject.Active = true;
                _treasure.Active = true;
                _inChest.SetRewards(chest.RewardItems);
            }
            else
                _rewardsHolder.SetRewards(data.Reward, default);
            SignalBus.Get<AlbumCompletedPopupDisplayedSignal>().Invoke();
        }
    }

    /// <summary>
    /// Releases the picture that Initialize loads for the complete album.
    /// </summary>
    protected override void OnDestroy()
    {
        base.OnDestroy();
        _book.Picture.Unload();
    }

    /// <summary>Waits for this long, or until the player taps.</summary>
    private Task Beat(float seconds) => Task.WhenAny(Nelvora.Engine.Hosting.Wait.Seconds(seconds), _tapped.Task);

    /// <summary>Lets the prize rise out of the album's fold.</summary>
    private static void Rise(SceneObject prize)
    {
        // Both movements run together for half a second. The prize starts at the book, 600 below
        // its final place and at a tenth of its size, and OutBack carries it slightly too far
        // before it settles.
        _ = PartMotion.Of(prize).Offset(Vector2.Zero, 0.5f).From(BookPlace).Ease(Ease.OutBack);
        _ = PartMotion.Of(prize).Scale(1, 0.5f).From(new Vector2(0.1f)).Ease(Ease.OutQuad);
    }
}
