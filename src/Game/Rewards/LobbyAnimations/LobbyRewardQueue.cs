using Modules.Reward.Scripts.Animations.Amount;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Rewards.Collectibles;

namespace Modules.Reward.Scripts.Animations.Service;

/// <summary>The rewards that were earned outside the lobby and are to fly there, in one group for each kind.</summary>
public sealed class LobbyRewardQueue
{
    private const int MostPieces = 7;

    /// <summary>Seconds for which the counter goes on counting after the last piece has landed; the next screen must not cover it.</summary>
    private const float CountsOn = 0.45f;

    private readonly Dictionary<string, List<IReward>> rewardDictionary = [];
    private IRewardAnimationViewFactory? rewardAnimationViewFactory;
    private CollectibleAnimationManager? _stage;
    private int _round;

    /// <summary>The player has it from here on.</summary>
    public void AddToQueue(IReward reward)
    {
        if (reward is IRewardDataQueue queue)
            queue.AddToQueue();
        else
            reward.Apply();
        AddToQueueOnlyAnimation(reward);
    }

    /// <summary>Shows only the flight of something that was given elsewhere.</summary>
    public void AddToQueueOnlyAnimation(IReward reward)
    {
        if (!rewardDictionary.TryGetValue(reward.GetRewardUniqString(), out var group))
            rewardDictionary.Add(reward.GetRewardUniqString(), group = []);
        group.Add(reward);
    }

    /// <summary>Shows one kind after the other; ends when the last piece has landed and is counted.</summary>
    public async Task StartToAnimate()
    {
        var groups = rewardDictionary.Values.ToList();
        var isSeen = groups.Exists(static group => group[0] is IAmountReward);
        ClearRewards();
        var round = _round;
        try
        {
            for (; groups.Count > 0 && round == _round && FindStage(); groups.RemoveAt(0))
                await Play(groups[0], round);
            if (isSeen && round == _round)
                await Wait.Seconds(CountsOn);
        }
        finally
        {
            // Even if the animation failed, the counters must include these rewards.
            foreach (var reward in groups.SelectMany(static group => group).OfType<IRewardDataQueue>())
                reward.RemoveFromQueue();
        }
    }

    /// <summary>Stops also what was about to set out.</summary>
    public void ClearRewards()
    {
        rewardDictionary.Clear();
        _round++;
    }

    /// <summary>Each scene has its own pieces.</summary>
    private bool FindStage()
    {
        if (CollectibleAnimationManager.Instance is not { } stage)
            return false;
        stage.ChooseHeight();
        if (_stage == stage)
            return true;
        _stage = stage;
        rewardAnimationViewFactory = new RewardAnimationViewFactory(stage.SceneObject);
        rewardAnimationViewFactory.Enable();
        return true;
    }

    private async Task Play(List<IReward> group, int round)
    {
        if (group[0] is IAmountReward first)
            await FlyAmount(first, group.Cast<IAmountReward>().Sum(static reward => reward.GetTotalAmount()), round);
        else
            group.ForEach(FlyAlone);
    }

    private async Task FlyAmount(IAmountReward reward, int total, int round)
    {
        var way = WayOf(reward);
        if (reward.GetRewardType() == RewardType.Coin)
        {
            _stage!.TakeAmount(way.screenPositionStart).StartAnimation(way.screenPositionEnd, $"{total}");
            SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinAppear, 0, isLooping: false);
        }
        await SpawnVisuallyDividedAmountRewards(reward, way, total, round);
    }

    private async Task SpawnVisuallyDividedAmountRewards(IAmountReward reward, RewardAnimationSpawnInfo way, int total, int round)
    {
        var (queue, flights) = (reward as IRewardDataQueue, new List<Task>());
        foreach (var (order, piece) in RewardAmountDivider.GetDividedAmounts(total, MostPieces).Index())
        {
            var view = GetAmountRewardView(reward, way, () => queue?.RemoveFromQueue(piece), $"{piece}", order);
            flights.Add(view.StartAnimation());
            await view.GetDelayBetweenSameRewardTypes();
            if (round != _round)
                return;
        }
        await Task.WhenAll(flights);
    }

    private void FlyAlone(IReward reward) => GetAmountRewardView(
        reward, WayOf(reward), () => (reward as IRewardDataQueue)?.RemoveFromQueue(), reward.GetDisplayText()).StartAnimationNotAwaitable();

    private RewardAnimationSpawnInfo WayOf(IRewardType reward) =>
        new RewardAnimationViewScreenPositionCalculator(_stage!).GetRewardAnimationSpawnInfo(reward.GetRewardType());

    private RewardAnimationView GetAmountRewardView(IReward reward, RewardAnimationSpawnInfo way, Action landed, string text, int order = 0)
    {
        var view = rewardAnimationViewFactory!.Get(reward);
        view.Initialize(new RewardAnimationViewArguments(text, way, landed, reward, order));
        return view;
    }
}
