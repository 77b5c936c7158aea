using FeatureToggles.Runtime;
using Modules.NelvoPass.Scripts;
using Modules.RewardMultiplier.UI;
using Nelvora.Core.Signals;
using Nelvora.Engine.Containers;
using Nelvora.Game.Masters;
using Nelvora.Game.Streaks;

namespace Nelvora.Game.Lobby.Bubbles;

/// <summary>Says what "x2" means, and shows what it doubles now.</summary>
public sealed class DynamicX2BubbleDisplayer : TextBubbleDisplayer
{
    private const int ACTIVE_EVENT_COUNT_LIMIT = 1, LongLine = 38;

    private readonly DynamicX2RewardContainer dynamicX2RewardContainer;
    private INelvoMasterProgressService? _masters;
    private IGoldenTileService? _goldenTiles;
    private IConfigDefaultsService? _toggles;

    public DynamicX2BubbleDisplayer() : this(new DynamicX2RewardContainer()) { }

    private DynamicX2BubbleDisplayer(DynamicX2RewardContainer rewards) : base(NewWords(), true, rewards) => dynamicX2RewardContainer = rewards;

    [Inject]
    public void Receive(INelvoMasterProgressService? masters = null, IGoldenTileService? goldenTiles = null, IConfigDefaultsService? toggles = null) =>
        (_masters, _goldenTiles, _toggles) = (masters, goldenTiles, toggles);

    public override void Display(BubbleDisplayerInfo info) => Display(info, ShowRewards() <= ACTIVE_EVENT_COUNT_LIMIT ? MaxCharCount : LongLine);

    private int ShowRewards()
    {
        dynamicX2RewardContainer.DeactivateAll();
        (bool IsDoubled, Action Show)[] rewards =
        [
            (NelvoPassController.Closed.IsActive, dynamicX2RewardContainer.ActivateNelvoPass),
            (_masters?.HasJoined() == true, dynamicX2RewardContainer.ActivateNelvoMasters),
            (_toggles?.GetToggle("disable_legacy_coin_multiply") != true, dynamicX2RewardContainer.ActivateCoin),
            (_goldenTiles?.CheckShouldShowCurrentLevel() == true, dynamicX2RewardContainer.ActivateDavereVuvuvevido),
        ];
        var doubled = rewards.Where(static reward => reward.IsDoubled).ToList();
        doubled.ForEach(static reward => reward.Show());
        return doubled.Count;
    }
}
