using Modules.CardsLiveOp.Runtime.Data;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Core.Signals;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Sounds;
using Quillfen.Nelvora.Localization;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using Quillfen.ScenarioEditor;
using UI;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.CardsLiveOp.Runtime.View;

/// <summary>A set is full, or all of them: the album's feast.</summary>
public sealed class AlbumCompletePopupView : PopupViewBase, IPopupDataInitializable<AlbumCompletePopupData>
{
    private const float LoneSize = 620, SmallSize = 230;

    private readonly RewardsHolderView _rewardsHolder = new(900) { PictureSize = SmallSize };
    private readonly StandingRewards _prizeOfSet = new(640, 250);
    private readonly ScenarioBase _setCompleteScenario, _albumCompleteScenario;
    private readonly SetComponentView _setView = new();
    private readonly CardWings _cards = new();
    private readonly AsyncImage _albumThemeImage;
    private readonly SceneObject _light;
    private readonly LocalizedText _words;

    [Template("AlbumCompletePopup")]
    public AlbumCompletePopupView()
    {
        SceneObject stage, set, album, setTitle, albumTitle, confetti, prize, button;
        album = Group(960, 752);
        album.Add(new Image { KeepsAspect = true });
        _albumThemeImage = album.Add(new AsyncImage());
        set = Group(SetComponentView.Width, SetComponentView.Height, _setView.At(0, 0));
        set.Transform.LocalScale = new(1.5f);
        Screen(
            NightSky(),
            confetti = Confetti().Off(),
            Glow(1500).At(0, 300).SceneObject,
            _cards.At(0, 300),
            stage = Group(0, 0, set.At(0, 0), album.At(0, 96)).At(0, 300),
            setTitle = FeastTitle("Set complete!").Whole,
            albumTitle = FeastTitle("Album complete!").Whole,
            prize = Group(0, 0, _light = Glow(1300).At(0, -110).SceneObject.Off(), _words = Tag("You win", 440, Orange, 88).At(0, 234), _rewardsHolder.At(0, 0), _prizeOfSet.At(0, -10)).At(0, -520),
            button = Button("Collect", Close).Bottom(FeastButton))
            .With(this);
        _showScenario =
        [
            Meanwhile(Emerge(SceneObject, seconds: 0.3f)), Hide(prize, button), AlbumSounds.Of(SoundFxType.GiftSound), Pop(stage, 0.5f),
            Call(_cards.Open), Show(confetti), Meanwhile(Pulse(stage, 1.1f)), Show(prize), Pop(prize), Wait(0.3f), Show(button), Pop(button),
        ];
        _hideScenario = [Sink(SceneObject)];
        _setCompleteScenario = [Hide(album, albumTitle), Show(set, setTitle)];
        _albumCompleteScenario = [Hide(set, setTitle), Show(album, albumTitle)];
    }

    [Sample("albumSetComplete")] public static AlbumCompletePopupData SetComplete() => SampleAlbum.Complete(CompletionPopupType.SetCompleted);
    [Sample("albumComplete")] public static AlbumCompletePopupData Complete() => SampleAlbum.Complete(CompletionPopupType.AlbumCompleted);

    public void Initialize(AlbumCompletePopupData data)
    {
        if (data is { Type: CompletionPopupType.SetCompleted, SetViewData: { } set })
        {
            _setCompleteScenario.ExecuteSafe();
            _setView.Initialize(set);
            _cards.Fill(set);
            _prizeOfSet.SetRewards(data.Reward, default);
            SignalBus.Get<SetCompletedPopupDisplayedSignal>().Invoke(set);
        }
        else
        {
            _albumCompleteScenario.ExecuteSafe();
            _albumThemeImage.Load(data.AlbumThemeImage);
            _prizeOfSet.SceneObject.Active = false;
            // The chest that all the collecting was for.
            if (data.Reward?.Rewards.Count == 1)
            {
                _rewardsHolder.PictureSize = LoneSize;
                _rewardsHolder.At(0, 40);
                _words.At(0, 400);
                _light.Active = true;
            }
            _rewardsHolder.SetRewards(data.Reward, default);
            SignalBus.Get<AlbumCompletedPopupDisplayedSignal>().Invoke();
        }
    }

    protected override void OnDestroy()
    {
        base.OnDestroy();
        _albumThemeImage.Unload();
    }
}
