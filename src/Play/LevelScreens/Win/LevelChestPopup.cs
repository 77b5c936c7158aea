using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The full level chest opens, and what was in it comes out.</summary>
public sealed class LevelChestPopup : PopupViewBase, IPopupDataInitializable<GenericRewardsData>
{
    private readonly RewardsHolderView _rewards = new() { PictureSize = 200 };

    [Template("LevelChestPopup")]
    public LevelChestPopup()
    {
        SceneObject chest, rewards, claim, title;
        Screen(
            Shade(),
            title = Ribbon("Level chest", 820, Orange, 150).At(0, 620),
            chest = Icon("chest", 460).At(0, 40),
            rewards = Group(0, 0).With(_rewards).At(0, 370),
            claim = Button("Claim", Close, Green, 620, 196).At(0, -480))
            .With(this);
        _showScenario =
        [
            Hide(rewards, claim), Meanwhile(Pop(title)), Pop(chest), Wait(0.2f), Meanwhile(Move(chest, y: -60, seconds: 0.2f)),
            Sound(Presentation.Sounds.SoundFxType.GiftSound), Pop(rewards), Pop(claim),
        ];
        _hideScenario = [Fade(rewards, 0, 0.15f)];
    }

    [Sample("levelChest")]
    public static GenericRewardsData Full() => GenericRewardsData.FromGifts(
        [new(200, 0, GiftType.Coin), new(1800, 0, GiftType.LimitlessLife), new(2, 1, GiftType.Booster)]);

    public void Initialize(GenericRewardsData data) => _rewards.SetRewards(data, new());
}
