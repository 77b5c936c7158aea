/*
 * Checks when an opened card popup offers to send its card, and that a cleared pool leaves no card
 * views behind. The popup tests change the shared card and trading record first, then call Open,
 * and write zero to TimeToNextReset to play a new day. xUnit creates a new instance for each test,
 * so these changes don't leak into the next one. The constructor counts the send signals, and
 * Dispose stops listening before the host goes.
 */
using Modules.CardsLiveOp.Runtime;
using Modules.CardsLiveOp.Runtime.Data;
using Modules.CardsLiveOp.Runtime.Data.ViewData;
using Modules.CardsLiveOp.Runtime.Signals;
using Modules.CardsLiveOp.Runtime.View;
using Nelvora.Core.Signals;
using Nelvora.Engine;
using Nelvora.Engine.Hosting;
using Nelvora.Game.Gallery;

namespace Nelvora.Features.Tests.Album;

public sealed class CardPopupTests : IDisposable
{
    private readonly ScreenHost _host = new();
    private readonly Listeners _signals = new();
    /// <summary>
    /// The amount equals the limit, so the popup opens without its send button until a test sets
    /// the amount to 0.
    /// </summary>
    private readonly CardsTradingViewData _trading = new() { Enabled = true, DailyLimit = 5, DailyTradingAmount = 5 };
    private readonly CardViewData _card =
        new() { Id = "guitar", LocalizationKey = "Guitar", IsExists = true, Tradable = true, Rarity = 4, Amount = 3 };
    private int _sent;

    public CardPopupTests() => _signals.Listen<SendCardPressedSignal>((CardViewData _) => { _sent++; });

    public void Dispose()
    {
        _signals.End();
        _host.Dispose();
    }

    [Fact]
    public void AfterANewDayOneTapSendsOneCard()
    {
        Open();
        Assert.False(_host.Shows("Send to a friend"));
        _trading.DailyTradingAmount = 0;
        // The zero is written three times on purpose: if each write added another tap handler, one
        // tap would raise _sent above 1.
        for (var i = 0; i < 3; i++)
            _trading.TimeToNextReset.Value = TimeSpan.Zero;
        _host.Run(0.5f);
        _host.Tap("Send to a friend");
        Assert.Equal(1, _sent);
    }

    [Fact]
    public void LeavingTheAlbumWhileASetOpensLeavesNoCardsBehind()
    {
        var pool = new CardViewPool();
        // Nobody awaits the warmup, so the pool is cleared while cards may still be loading. Views
        // that arrive late must go too, even inactive ones.
        pool.Warmup(new SetViewData { CardsData = { [_card.Id] = _card } }).Forget();
        pool.ClearPool();
        _host.Run(0.1f);
        Assert.Empty(_host.Game.World.FindAll<CardView>(includeInactive: true));
        // A deleted card must not listen any more.
        _card.IsNew.Value = true;
    }

    [Theory]
    [InlineData(1, true, CardType.Common)]
    [InlineData(3, false, CardType.Common)]
    [InlineData(3, true, CardType.Rare)]
    public void CardsThatCantBeSentAreNotOfferedOnANewDayEither(int amount, bool isTradable, CardType type)
    {
        (_card.Amount, _card.Tradable, _card.Type, _trading.DailyTradingAmount) = (amount, isTradable, type, 0);
        // The day's amount is 0 here, so just the card itself can hide the button.
        Open();
        _trading.TimeToNextReset.Value = TimeSpan.Zero;
        _host.Run(0.5f);
        Assert.False(_host.Shows("Send to a friend"));
    }

    /// <summary>
    /// Without a group of players that could be asked for it. Golden cards and those that stay with their player say something else, or nothing.
    /// </summary>
    [Theory]
    [InlineData(CardType.Common, true, true)]
    [InlineData(CardType.Common, false, false)]
    [InlineData(CardType.Rare, true, false)]
    public void AMissingCardTellsWhereToLookForIt(CardType type, bool isTradable, bool expected)
    {
        (_card.Amount, _card.IsExists, _card.Tradable, _card.Type) = (0, false, isTradable, type);
        Open();
        Assert.Equal(expected, _host.Shows("Look for card packs in levels!"));
    }

    private void Open()
    {
        _trading.TimeToNextReset.Value = TimeSpan.FromHours(2);
        _host.Open<CardPopupView>(new CardPopupViewData(_card, Color.White, _trading));
        _host.Run(1);
    }
}
