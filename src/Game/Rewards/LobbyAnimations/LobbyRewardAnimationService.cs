using System.Numerics;
using Core.Event;
using Data.DataBaseNS;
using Modules.Reward.Scripts.Animations.LobbyAnimationConfigs;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Canvases;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Motion;
using Nelvora.Engine.Scenes;
using Nelvora.Game.Presentation.Sounds;
using Nelvora.Game.Screens;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Modules.Reward.Scripts.Animations.Service;

/// <summary>Shows in the lobby what the player has earned elsewhere.</summary>
public interface ILobbyRewardAnimationService
{
    LobbyRewardQueue LobbyRewardQueue { get; }

    /// <summary>Calls back in every case: the lobby waits for it.</summary>
    Task GiveAllGiftsRecursive(Action? onCompleteAction);
}

/// <summary>Coins fly to their counter, which counts each piece when it has landed.</summary>
public sealed class LobbyRewardAnimationService : ILobbyRewardAnimationService
{
    private const int MostPieces = 7;
    private const float CoinSize = 110, SecondsToAppear = 0.25f, LastScale = 0.7f, Spread = 170, GoldenAngle = 2.4f, SecondsToRead = 1;

    /// <summary>Out of the island's hole.</summary>
    private static readonly Vector2 Start = new(0, 150);

    public LobbyRewardQueue LobbyRewardQueue { get; } = new();

    public async Task GiveAllGiftsRecursive(Action? onCompleteAction)
    {
        try
        {
            if (PlayerData.Instance.model.coinQueue > 0 && UIContainer.Instance is { } screens)
                await Fly(PlayerData.Instance.model.coinQueue, screens.currencyVisualizerContainer);
            LobbyRewardQueue.ClearRewards();
        }
        finally
        {
            onCompleteAction?.Invoke();
        }
    }

    private static async Task Fly(int coins, ICurrencyPanel panel)
    {
        var timing = ServiceLocator.Get<ILobbyAnimationConfigService>()?.GetCoinLobbyAnimationConfig() ?? new CoinLobbyAnimationConfig();
        SoundManager.Instance?.PlaySoundFx(SoundFxType.CoinAppear, 0, isLooping: false);
        ShowAmount(coins, panel.SceneObject);
        var flights = new List<Task>();
        foreach (var piece in RewardAmountDivider.GetDividedAmounts(coins, MostPieces))
        {
            flights.Add(Fly(piece, PlaceOf(flights.Count), panel, timing.animationDuration));
            await Wait.Seconds(timing.delayBetweenSameRewardTypes);
        }
        await Task.WhenAll(flights);
    }

    /// <summary>Around the first one, like the seeds of a flower.</summary>
    private static Vector2 PlaceOf(int index)
    {
        var (sin, cos) = MathF.SinCos(index * GoldenAngle);
        return Start + Spread * MathF.Sqrt((float)index / MostPieces) * new Vector2(cos, sin);
    }

    private static async Task Fly(int piece, Vector2 place, ICurrencyPanel panel, float seconds)
    {
        var coin = Icon("coin", CoinSize).At(place.X, place.Y).SceneObject;
        panel.SceneObject.Add(coin);
        var transform = coin.Transform;
        transform.LocalScale = Vector3.Zero;
        await Move.Sequence().For(coin)
            .Append(transform.ScaleTo(1, SecondsToAppear).Ease(Ease.OutBack))
            .Append(transform.To(panel.GetCoinPosition(), seconds).Ease(Ease.InCubic))
            .Insert(SecondsToAppear + seconds / 2, transform.ScaleTo(LastScale, seconds / 2));
        coin.Destroy();
        PlayerData.GetFromCoinQueue(piece);
        EventManager.InvokeCoinArrived();
    }

    private static void ShowAmount(int coins, SceneObject parent)
    {
        var words = Label($"+{coins}", Title.On(Orange), 600).At(Start.X, Start.Y + 2 * Spread).Whole;
        parent.Add(words);
        Move.Sequence().For(words).Append(words.Transform.ScaleTo(1.2f, SecondsToRead)).Completed(words.Destroy);
    }
}
