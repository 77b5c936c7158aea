using Data.DataBaseNS;
using MessagePack;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Nelvora.Features.MergeGame.Tests;

public sealed class StoredBoardTests
{
    /// <summary>Boards on players' devices look like this.</summary>
    [Fact]
    public void ACellKeepsItsBytes()
    {
        var cell = new MergeGameEntity { isCell = true, isOnBoard = true };
        cell.Add(new IdComponent(7));
        cell.Add(new LockComponent(CellType.Free));
        cell.Add(new InteractionConstraintComponent(false));
        cell.Add(new PositionComponent(new(2, 3)));
        byte[] expected =
        [
            0, 0x96, .. Name("Cell"), .. Name("Id"), 7, .. Name("InteractionConstraint"), 0xc2, .. Name("Lock"), 0, .. Name("OnBoard"), .. Name("Position"), 2, 3,
            2, 12, 13, 17, 21, 22,
        ];
        Assert.Equal(expected, MessagePackSerializer.Serialize(cell));

        static byte[] Name(string component) => MessagePackSerializer.Serialize($"Quillfen.Nelvora.MergeGameEngine.Runtime.{component}Component");
    }

    [Fact]
    public void NilInPlaceOfValuesMeansThatAComponentIsMissing()
    {
        byte[] stored = [0, 0x92, .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ItemComponent"),
            .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ProduceComponent"), 0xc0, 14, 23];
        var item = MessagePackSerializer.Deserialize<MergeGameEntity>(stored);
        Assert.Equal((true, false), (item.isItem, item.hasProduce));
    }

    [Fact]
    public void ANumberThatNoComponentHasMeansThatItIsNoBoard()
    {
        byte[] stored = [0, 0x91, .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ItemComponent"), 30];
        Assert.Throws<MessagePackSerializationException>(() => MessagePackSerializer.Deserialize<MergeGameEntity>(stored));
    }

    [Fact]
    public void ASaveThatFailsIsNotTheLastOne()
    {
        using var board = new TestBoard("a a .");
        var (disk, saves) = (new Listeners(), 0);
        disk.Listen<SaveMergeEngineSnapshotSignal>(() =>
        {
            saves++;
            throw new IOException();
        }, TestBoard.Id);
        for (var move = 0; move < 2; move++)
        {
            board.Produce();
            board.Wait(1);
        }
        disk.End();
        Assert.Equal(2, saves);
    }

    [Fact]
    public void AThingThatTheCatalogueHasLostDoesntTakeTheBoardWithIt()
    {
        using var before = new TestBoard("a b c/s? d! .");
        using var after = new TestBoard("d d d", before.Controller.GetSnapshotAsString(), catalogue: "acdsmr");
        Assert.True(after.IsInitialized);
        Assert.Equal("a . c", $"{after}");
    }

    /// <summary>The new one is saved under its name.</summary>
    [Fact]
    public void ABoardThatCannotBeReadIsKeptBesideTheNewOne()
    {
        using var game = new TestBoard("a b", "bm8gYm9hcmQ=");
        Assert.Equal(("a b", "bm8gYm9hcmQ="), ($"{game}", LegacyKeyValueStore.GetString($"{TestBoard.Id}.broken", "")));
    }

    [Fact]
    public void WithoutABoardNothingIsStored()
    {
        using var game = new TestBoard("a x");
        Assert.False(game.IsInitialized);
        Assert.Null(game.Controller.GetSnapshotAsString());
    }

    /// <summary>Whoever pays a prize stores the board first: the player must still get it.</summary>
    [Fact]
    public void ABoardThatCannotBeWrittenKeepsNobodyFromGoingOn()
    {
        using var game = new TestBoard("a b");
        game.Controller.Board.Context.CreateEntity().Add(new Novelty());
        Assert.Null(game.Controller.GetSnapshotAsString());
    }

    /// <summary>An a is worth one, and whatever comes of merging as much as what went into it.</summary>
    [Fact]
    public void WhateverIsDone_NothingIsLostOrDoubled_AlsoByManyRestarts()
    {
        const string Board = "s . . . m/. . a? . ./. b! . .?! ./. . . . r/. . . . .";
        var (random, game) = (new Random(5), new TestBoard(Board));
        var (worth, paid) = (WorthOf(game), 0);
        for (var move = 0; move < 10_000; move++)
        {
            game.CurrencyAmount = 2;
            if (random.Next(3) == 0)
                game.Produce();
            else if (random.Next(4) == 0)
                game.Tap(random.Next(5), random.Next(5));
            else
                game.Drag(Any(), random.Next(9) == 0 ? null : Any());
            paid += 2 - game.CurrencyAmount;
            Assert.Equal(worth + paid / 2, WorthOf(game));
            if (move % 100 != 99)
                continue;
            var looks = $"{game}";
            game = Restart(game, Board);
            Assert.Equal(looks, $"{game}");
            // The first time what is gone is left out, and the rest is counted anew.
            var text = game.Controller.GetSnapshotAsString();
            game = Restart(game, Board);
            Assert.Equal(text, game.Controller.GetSnapshotAsString());
            // A full board of the best things would end the fun.
            if (game.Controller.Board.Query.GetAllItemsEntities(static item => item.itemId.Id == "d").Count > 12)
            {
                game.Dispose();
                game = new TestBoard(Board);
                (worth, paid) = (WorthOf(game), 0);
            }
        }
        game.Dispose();

        BoardElementPosition Any() => new(random.Next(5), random.Next(5));
    }

    private static TestBoard Restart(TestBoard game, string board)
    {
        var text = game.Controller.GetSnapshotAsString();
        game.Dispose();
        return new TestBoard(board, text);
    }

    private static int WorthOf(TestBoard game) => game.Controller.Board.Query.GetAllItemsEntities().Sum(static item =>
        (item.itemId.Id switch { "a" => 1, "b" => 2, "c" => 4, "d" => 8, _ => 0 })
        + (item.hasSpawn ? item.spawn.Items.Sum(static stock => stock.NumItemsInCycles * (stock.ItemId == "a" ? 1 : 2)) : 0));

    /// <summary>A component that nobody has taught the file yet.</summary>
    private sealed record Novelty() : MergeGameComponent(MergeGameComponentsLookup.Name);
}
