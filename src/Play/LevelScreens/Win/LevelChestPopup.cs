/*
 * Shows a chest that opens and counts up its prizes. Initialize turns the rewards into prize
 * views, the show scenario hands them to the chest, and GoOn answers taps anywhere on the screen.
 * Initialize has to run before the show scenario, which would otherwise open an empty chest.
 */
using Modules.Gift.Scripts;
using Modules.UI.DynamicPopupModule.Scripts.Popup;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Theme;
using Quillfen.Nelvora.Promotions.Runtime;
using Quillfen.Nelvora.Rewards.Runtime;
using static Nelvora.Game.Presentation.Scenarios.Steps;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Nelvora.Game.LevelScreens.Win;

/// <summary>The full level chest opens, and what was in it comes out. A tap takes the player to its end, then back.</summary>
public sealed class LevelChestPopup : PopupViewBase, IPopupDataInitializable<GenericRewardsData>
{
    private readonly Chest _chest = Chest();
    private readonly List<PrizeView> _prizes = [];
    /// <summary>
    /// Becomes true once the prizes have counted up. Until then a tap hurries the chest and doesn't
    /// close the popup.
    /// </summary>
    private bool _canCollect;

    [Template("LevelChestPopup")]
    public LevelChestPopup()
    {
        SceneObject title, words, sky, confetti;
        var anywhere = Pressable(Glass(), "Tap to collect", GoOn);
        anywhere.GivesWay = false;
        Screen(
            sky = TreasureSky(),
            confetti = Confetti().Off(),
            _chest.At(0, -381),
            title = Ribbon("Level chest", 830, Pink, 160).Top(240),
            words = Label("Tap to collect", Title.At(68).On(Violet), 1000).Bottom(178),
            anywhere)
            .With(this);
        // The list of prizes is still empty here. The lambdas read it when their step runs, after
        // Initialize has filled it.
        _showScenario =
        [
            Hide(words), Meanwhile(Fade(sky, 1, from: 0)), Meanwhile(ComeFrom(title, y: 500, seconds: 0.4f)), Call(() => _chest.Open(_prizes.Select(static prize => prize.SceneObject))),
            Show(confetti), Call(() => Task.WhenAll(_prizes.Select(static prize => prize.CountUp()))), Call(() => _canCollect = true), Pop(words),
        ];
        _hideScenario = [Hide(words), Meanwhile(Move(title, y: 500, seconds: 0.25f)), Call(_chest.Leave), Fade(SceneObject, 0)];
    }

    [Sample("levelChest")]
    public static GenericRewardsData Full() => GenericRewardsData.FromGifts(
        [new(200, 0, GiftType.Coin), new(1800, 0, GiftType.LimitlessLife), new(2, 1, GiftType.Booster)]);

    public void Initialize(GenericRewardsData data)
    {
        // Clearing first keeps a repeated call from adding to the prizes of the one before.
        _prizes.Clear();
        var rewards = data.Rewards ?? [];
        // The size depends on how many rewards share the chest. Missing rewards count as an empty
        // list.
        _prizes.AddRange(rewards.Select(reward => new PrizeView(reward, _chest.PrizeSize(rewards.Count))));
    }

    private void GoOn()
    {
        if (_canCollect)
            Close();
        else
            _chest.Hurry();
    }
}
