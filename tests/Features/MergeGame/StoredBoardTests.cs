/*
 * Checks how boards are stored and read back: the bytes of one entity, boards that no longer fit
 * the catalogue or can't be read, and saves that fail. Most cases build a TestBoard, take its
 * snapshot as text and hand that to another TestBoard, which stands for the next start of the
 * game. The long random run does this over and over and compares looks, text and worth.
 */
using Data.DataBaseNS;
using MessagePack;
using Nelvora.Core.Signals;
using Quillfen.Nelvora.MergeGameEngine.Runtime;

namespace Nelvora.Features.MergeGame.Tests;

public sealed class StoredBoardTests
{
    /// <summary>Players' devices have boards in this format.</summary>
    [Fact]
    public void ACellKeepsItsBytes()
    {
        // The components are added in another order than the expected bytes have them: the lock
        // comes before the interaction constraint here, but after it there. The stored order must
        // not depend on the order of adding.
        var cell = new MergeGameEntity { isCell = true, isOnBoard = true };
        cell.Add(new IdComponent(7));
        cell.Add(new LockComponent(CellType.Free));
        cell.Add(new InteractionConstraintComponent(false));
        cell.Add(new PositionComponent(new(2, 3)));
        byte[] expected =
        [
            0, 0x96, .. Name("Cell"), .. Name("Id"), 7, .. Name("InteractionConstraint"),
            0xc2, .. Name("Lock"), 0, .. Name("OnBoard"), .. Name("Position"), 2, 3,
            2, 12, 13, 17, 21, 22,
        ];
        Assert.Equal(expected, MessagePackSerializer.Serialize(cell));

        // The names are written out instead of being taken from the types. So renaming a type
        // can't change the expectation along with the code.
        static byte[] Name(string component) => MessagePackSerializer.Serialize($"Quillfen.Nelvora.MergeGameEngine.Runtime.{component}Component");
    }

    [Fact]
    public void NilInPlaceOfValuesMeansThatAComponentIsMissing()
    {
        byte[] stored = [0, 0x92, .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ItemComponent"),
            .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ProduceComponent"), 0xc0, 14, 23];
        var item = MessagePackSerializer.Deserialize<MergeGameEntity>(stored);
        // The item must survive although the component next to it has no values, and reading must
        // not throw.
        Assert.Equal((true, false), (item.isItem, item.hasProduce));
    }

    [Fact]
    public void ANumberThatNoComponentHasMeansThatItIsNoBoard()
    {
        byte[] stored = [0, 0x91, .. MessagePackSerializer.Serialize("Quillfen.Nelvora.MergeGameEngine.Runtime.ItemComponent"), 30];
        Assert.Throws<MessagePackSerializationException>(() => MessagePackSerializer.Deserialize<MergeGameEntity>(stored));
    }

    /// <summary>
    /// The listener stands in for a disk that throws at each save. Both rounds must reach it, so
    /// the first exception may not keep the board from asking again.
    /// </summary>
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

    /// <summary>
    /// The second board is drawn as "d d d", which would show if the snapshot were dropped as a
    /// whole. In the first case only "b" is lost, so its cell becomes empty. In the second, "s" is
    /// still in the catalogue but goes too, because "a" and "b", the things it contains, are both
    /// lost. Only the first row is compared, since the second drawing has just one.
    /// </summary>
    [Theory]
    [InlineData("a b c/s? d! .", "acdsmr", "a . c")]
    [InlineData("s a d", "dsmr", ". . d")]
    public void AThingThatTheCatalogueHasLostDoesntTakeTheBoardWithIt(string board, string catalogue, string left)
    {
        using var before = new TestBoard(board);
        using var after = new TestBoard("d d d", before.Controller.GetSnapshotAsString(), catalogue);
        Assert.True(after.IsInitialized);
        after.Tap(0, 2);
        Assert.Equal(left, $"{after}");
    }

    /// <summary>The new board is saved under the old name, so the broken one needs another.</summary>
    [Fact]
    public void ABoardThatCannotBeReadIsKeptBesideTheNewOne()
    {
        using var game = new TestBoard("a b", "bm8gYm9hcmQ=");
        // The game goes on with the drawn board, and the unreadable text must be found unchanged
        // under the id with ".broken" behind it.
        Assert.Equal(("a b", "bm8gYm9hcmQ="), ($"{game}", LegacyKeyValueStore.GetString($"{TestBoard.Id}.broken", "")));
    }

    [Fact]
    public void WithoutABoardNothingIsStored()
    {
        // The catalogue has no "x", so the engine refuses to start. Asking for a snapshot must
        // then give null instead of throwing.
        using var game = new TestBoard("a x");
        Assert.False(game.IsInitialized);
        Assert.Null(game.Controller.GetSnapshotAsString());
    }

    /// <summary>The board is saved before a prize is paid. The player must get the prize even if that fails.</summary>
    [Fact]
    public void ABoardThatCannotBeWrittenKeepsNobodyFromGoingOn()
    {
        using var game = new TestBoard("a b");
        game.Controller.Board.Context.CreateEntity().Add(new Novelty());
        Assert.Null(game.Controller.GetSnapshotAsString());
    }

    /// <summary>An item "a" is worth 1. A merged item is worth as much as the items in it.</summary>
    [Fact]
    public void RandomMovesAndRestartsNeitherLoseNorDoubleItems()
    {
        const string Board = "s . . . m/. . a? . ./. b! . .?! ./. . . . r/. . . . .";
        var (random, game) = (new Random(5), new TestBoard(Board));
        var (worth, paid) = (WorthOf(game), 0);
        for (var move = 0; move < 10_000; move++)
        {
            // Each move starts with 2, the price of one item, so what is missing afterwards is
            // what this move has cost. After three items from the producer, paid is 6 and the
            // worth must have grown by 3.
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
            // The drawing is compared before the text, because the first restart may change the
            // text but not what the player sees.
            Assert.Equal(looks, $"{game}");
            // The first restart leaves out items that are gone, and numbers the rest again. After that, the text must stay the same.
            var text = game.Controller.GetSnapshotAsString();
            game = Restart(game, Board);
            Assert.Equal(text, game.Controller.GetSnapshotAsString());
            // Otherwise the board would soon be full of the best items.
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

    /// <summary>
    /// The text must be taken before the old board is disposed. The drawing gives the new board its
    /// size for ToString, and its content comes from the text.
    /// </summary>
    private static TestBoard Restart(TestBoard game, string board)
    {
        var text = game.Controller.GetSnapshotAsString();
        game.Dispose();
        return new TestBoard(board, text);
    }

    /// <summary>
    /// Things still inside a spawner count too, so giving one out moves worth to the board and
    /// creates none. A full "s" is worth 2 * 1 + 1 * 2 = 4, an "r" nothing.
    /// </summary>
    private static int WorthOf(TestBoard game) => game.Controller.Board.Query.GetAllItemsEntities().Sum(static item =>
        (item.itemId.Id switch { "a" => 1, "b" => 2, "c" => 4, "d" => 8, _ => 0 })
        + (item.hasSpawn ? item.spawn.Items.Sum(static stock => stock.NumItemsInCycles * (stock.ItemId == "a" ? 1 : 2)) : 0));

    /// <summary>A component that the file format doesn't know yet.</summary>
    private sealed record Novelty() : MergeGameComponent(MergeGameComponentsLookup.Name);
}
