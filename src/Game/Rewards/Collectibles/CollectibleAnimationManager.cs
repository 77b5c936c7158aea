using Data;
using Modules.Booster.Scripts;
using Modules.Gift.Scripts;
using Modules.Reward.Scripts.DynamicCurrency.Signals;
using Nelvora.Core;
using Nelvora.Game.Boosters;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Rewards.Flights;
using Nelvora.Game.Screens;
using Quillfen.Nelvora.VanityIsland.Runtime;

namespace Nelvora.Game.Rewards.Collectibles;

/// <summary>
/// Makes gifts fly to where they belong: coins and hearts to their counters, boosters to their buttons, everything else to the play button. Prizes of
/// levels fly through the lobby's own queue instead.
/// </summary>
public sealed partial class CollectibleAnimationManager : SceneSingleton<CollectibleAnimationManager>
{
    private const int visualAmount = 7;

    /// <summary>The offsets of gifts that set out one after the other, in multiples of their width, so that none covers the one before.</summary>
    private static readonly float[] Aside = [0, 1.35f, -1.35f];

    private const float BetweenPictures = 0.12f;

    public float _delayAfterCollect = 0.75f, _vanityTokensDelay = 0.2f;

    /// <summary>How long before one gift lands the next sets out.</summary>
    public float _delayBeforeCreateNextGift = 0.65f;

    private readonly CollectibleAnimationOptions collectibleAnimationOptions = new();
    private List<CollectibleParams> willSpawnCollectibles = [];
    private IGameMoment _moment = null!;
    private IBoosterButtonPositionService _boosterButtons = null!;
    private IBoosterInventoryService _boosters = null!;

    public CollectibleChestManager collectibleChestManager { get; } = new();

    [Inject]
    public void Construct(IGameMoment moment, IBoosterButtonPositionService boosterButtons, IBoosterInventoryService boosters) =>
        (_moment, _boosterButtons, _boosters) = (moment, boosterButtons, boosters);

    /// <summary>
    /// Equal gifts fly as one. Different currencies stay separate even if all other fields are the same, and so do different tiles.
    /// </summary>
    public void AddToWillSpawnCollectibles(CollectibleParams collectible)
    {
        var gift = collectible.giftData;
        if (GetCollectiblePrefab(gift.giftType) == null)
            return;
        if (gift.giftType != GiftType.TileType && willSpawnCollectibles.Find(other => KeyOf(other) == KeyOf(collectible)) is { } same)
            same.giftData.amount = Purse.Add(same.giftData.amount, gift.amount);
        else
            willSpawnCollectibles.Add(collectible);
    }

    public void ClearWillSpawnCollectibles() => willSpawnCollectibles = [];
    public static Func<CollectibleController>? GetCollectiblePrefab(GiftType kind) => CollectiblePrefabContainer.GetCollectiblePrefabByGiftType(kind);

    /// <param name="onCompleteCallback">Called when all have arrived.</param>
    /// <param name="pictures">Pictures of the gifts that the player already sees, in the same order: the gifts start there, all at once. Without
    /// them, gifts appear in the lobby one after another.</param>
    /// <returns>The seconds until all have arrived and the callback comes.</returns>
    public float StartToAnimate(Action? onCompleteCallback, IReadOnlyList<SceneObject>? pictures = null)
    {
        var (collectibles, delay) = (willSpawnCollectibles, 0f);
        ClearWillSpawnCollectibles();
        ChooseHeight();
        try
        {
            if (pictures?.Count > 0)
                PlaceOn(pictures, collectibles);
            SpreadOut(collectibles);
            foreach (var (place, collectible) in collectibles.Index())
            {
                var start = pictures == null ? delay : place * BetweenPictures;
                var next = start + Spawn(collectible, start);
                delay = MathF.Max(pictures == null ? next : MathF.Max(delay, next + _delayBeforeCreateNextGift - FlyingView.SecondsToSee), 0);
            }
            delay += collectibles.Count > 0 ? _delayAfterCollect : 0;
        }
        finally
        {
            CallBack(onCompleteCallback, delay).Forget();
        }
        return delay;
    }

    /// <summary>Completes when all rewards have arrived. Rewards shown together in a popup are claimed one by one but fly together.</summary>
    public async Task<bool> PlayClaimAnimation()
    {
        await Wait.EndOfFrame();
        var done = new TaskCompletionSource<bool>();
        StartToAnimate(() => done.TrySetResult(true));
        return await done.Task;
    }

    /// <summary>Lets the rewards start from the popup's pictures, even while it closes. Completes when all have arrived.</summary>
    public static Task SetOutFrom(IEnumerable<SceneObject> pictures)
    {
        var arrived = new TaskCompletionSource();
        if (Instance is { } flights)
            flights.StartToAnimate(arrived.SetResult, [.. pictures]);
        else
            arrived.SetResult();
        return arrived.Task;
    }

    public Vector3 GetCoinPosition() => Panel?.GetCoinPosition() ?? Nowhere;
    public Vector3 GetHeartPosition() => Panel?.GetHeartPosition() ?? Nowhere;
    public Vector3 GetPlayButtonPosition() => UIContainer.Instance?.LobbyScreen?.GetPlayButtonRectTransform().Position ?? Nowhere;

    /// <summary>Returns the booster's button in a level, and the way to the next level in the lobby.</summary>
    public Vector3 GetBoosterEndAnimationPosition(int boosterType) =>
        _moment.IsInLevel
            ? _boosterButtons.GetBoosterButtonPosition((BoosterType)boosterType)
            : GetPlayButtonPosition();

    internal AmountAnimation TakeAmount(Vector3 place)
    {
        var amount = amountPoolController.CreateObject(SceneObject).Get<AmountAnimation>()!;
        amount.SetPosition(place);
        return amount;
    }

    internal void ReturnAmount(AmountAnimation amount) => amountPoolController.DestroyObject(amount.SceneObject);
    internal void ReturnGold(CoinCollectibleController coin) => goldPoolController.DestroyObject(coin.SceneObject);

    private static ICurrencyPanel? Panel => UIContainer.Instance?.currencyVisualizerContainer;

    /// <summary>Below the screen, where a gift without a place can vanish.</summary>
    private static Vector3 Nowhere => new(0, -6, 0);

    private static (GiftType, int, string?) KeyOf(CollectibleParams collectible) =>
        (collectible.giftData.giftType, collectible.giftData.type, (collectible as DynamicCurrencyCollectibleParams)?.currencyName);

    private static async Task CallBack(Action? call, float delay)
    {
        if (delay > 0)
            await Wait.RealSeconds(delay);
        call?.Invoke();
    }

    /// <returns>How much later the next one may set out.</returns>
    private float Spawn(CollectibleParams collectible, float delay)
    {
        var gift = collectible.giftData;
        switch (gift.giftType)
        {
            case GiftType.Coin:
                return SpawnGold(collectible, delay) - _delayBeforeCreateNextGift;
            case GiftType.VanityTokenCurrency:
                SignalBus.Get<VanityIslandStartTokensCollectionSignal>().Invoke(gift.amount);
                return _vanityTokensDelay;
            case GiftType.DynamicCurrency:
                if (collectible is DynamicCurrencyCollectibleParams { currencyName: var currency })
                    SignalBus.Get<DynamicCurrencyCollectionSignal>().Invoke(new DynamicCurrencyCollectionPayload(currency, gift.amount));
                return _delayBeforeCreateNextGift;
            default:
                return IsValid(gift) ? SpawnCollectibles(collectible, delay) - _delayBeforeCreateNextGift : 0;
        }
    }

    /// <summary>Rewards that waited from before appear in the lobby.</summary>
    private void PlaceOn(IReadOnlyList<SceneObject> pictures, List<CollectibleParams> collectibles)
    {
        foreach (var (place, collectible) in collectibles.TakeLast(pictures.Count).Index())
        {
            SetPositions(collectible);
            collectible.screenPositionStart = pictures[place].Transform.Position - collectibleAnimationOptions.UsualDistance;
            collectible.positionsInitialized = true;
            collectible.isAmountKnown = true;
        }
    }

    private void SpreadOut(List<CollectibleParams> collectibles)
    {
        var place = 0;
        foreach (var collectible in collectibles.Where(static collectible => !collectible.positionsInitialized))
        {
            SetPositions(collectible);
            if (collectible.giftData.giftType != GiftType.Coin)
                collectible.screenPositionStart.X += collectible.targetWorldSize.X * Aside[place++ % Aside.Length];
        }
    }

    private void SetPositions(CollectibleParams collectible)
    {
        var gift = collectible.giftData;
        var (start, end) = gift.giftType switch
        {
            GiftType.Coin => (coinRectTransform, GetCoinPosition()),
            GiftType.LimitlessLife => (heartRectTransform, GetHeartPosition()),
            GiftType.Booster => (boosterRectTransform, GetBoosterEndAnimationPosition(gift.type)),
            GiftType.TileType => (tileRectTransform, GetPlayButtonPosition()),
            GiftType.Life => (lifeRectTransform, GetPlayButtonPosition()),
            _ => (boosterRectTransform, GetPlayButtonPosition()),
        };
        collectible.screenPositionStart = start.Position;
        collectible.screenPositionEnd = end;
        collectible.targetWorldSize = GetWorldCorners(start);
    }

    /// <summary>A booster that is free for a while counts in the lobby, and only while it lasts.</summary>
    private bool IsValid(GiftData gift) => gift.giftType != GiftType.LimitedBooster
        || !_moment.IsInLevel && _boosters.IsBoosterRewardTimeLimitedRemaining(gift);

    private float SpawnGold(CollectibleParams collectible, float delay)
    {
        if (!collectible.isAmountKnown)
            TakeAmount(collectible.screenPositionStart).StartAnimation(collectible.screenPositionEnd, 1, collectible.giftData.amount, delay);
        SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinAppear, delay, isLooping: false);
        return SpawnCurrency(collectible, delay);
    }

    private float SpawnCurrency(CollectibleParams collectible, float delay)
    {
        var (amount, last) = (collectible.giftData.amount, 0f);
        for (var i = 0; i < visualAmount && amount != 0; i++)
        {
            var piece = new CollectibleParams(collectible) { order = i };
            piece.giftData.amount = i < visualAmount - 1 ? amount / visualAmount : amount - amount / visualAmount * (visualAmount - 1);
            last = MathF.Max(last, Start(goldPoolController.CreateObject(SceneObject).Get<CoinCollectibleController>()!, piece, delay));
        }
        return last;
    }

    private float SpawnCollectibles(CollectibleParams collectible, float delay)
    {
        var icon = GetCollectiblePrefab(collectible.giftData.giftType)!();
        SceneObject.Add(icon.SceneObject);
        return Start(icon, collectible, delay);
    }

    private float Start(CollectibleController icon, CollectibleParams collectible, float delay)
    {
        icon.Initialize(collectible, collectibleAnimationOptions);
        return icon.StartAnimation(delay);
    }
}
