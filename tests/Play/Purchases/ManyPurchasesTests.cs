/*
 * Makes random purchases in a whole game, ends it after each one, mostly by force, and starts it
 * again from its files. Before every end, Remember reads from the store's book which purchases
 * were paid for. After the last start, each of these must be among the claimed rewards, and the
 * coins must match the number of claims. The folder is the only thing that passes from one start
 * to the next.
 */
using Data.DataBaseNS;
using Modules.InApp.Scripts;
using Nelvora.Core.StartUp;
using Nelvora.Game.Purchases;
using Nelvora.Game.Purchases.Platform;
using Newtonsoft.Json.Linq;
using Quillfen.Nelvora.Rewards.Runtime;

namespace Nelvora.Game.Tests.Purchases;

/// <summary>The game is killed at any moment of a purchase, and continues with the data that was on the disk at that time.</summary>
public sealed class ManyPurchasesTests : IDisposable
{
    private const string Coins = "nelvo.coins1", Book = "book.json";
    private const int Worth = 100;

    private readonly WholeGame _game = new(static () => PlayerData.Progress = 4);
    private readonly string _kept = Directory.CreateTempSubdirectory("kept").FullName;
    /// <summary>
    /// Transaction ids seen as unconfirmed in the store's book. As a set, it counts a purchase once
    /// even if it stays open over several starts.
    /// </summary>
    private readonly HashSet<string> _paid = [];

    private string Folder => _game.PathOf("");

    public void Dispose()
    {
        _game.Dispose();
        TemporaryFolder.Delete(_kept);
    }

    /// <summary>".ci/purchases" sets a larger number of purchases.</summary>
    [Fact]
    public void PaidEqualsDelivered()
    {
        var times = int.TryParse(Environment.GetEnvironmentVariable("PURCHASES"), out var wanted) ? wanted : 8;
        // Without a seed, the number of purchases serves as one, so a run can be repeated; the
        // message of the failed check names it.
        var seed = int.TryParse(Environment.GetEnvironmentVariable("SEED"), out var known) ? known : times;
        var random = new Random(seed);
        Open();
        var before = PlayerData.Coin;
        for (var i = 0; i < times; i++)
        {
            // Listing Buy twice makes it two choices in five.
            Buy(random.GetItems(
                [PurchaseChoice.Buy, PurchaseChoice.Buy, PurchaseChoice.DeliverLater, PurchaseChoice.Cancel, PurchaseChoice.Decline],
                1)[0]);
            // Zero to 11 frames of 0.02 s, at most 0.22 s, so that the end falls into different
            // steps of the purchase.
            for (var frames = random.Next(12); frames > 0; frames--)
                _game.Host.Run(0.02f);
            // Three of four rounds end by force. The others get a second to finish and end in the
            // regular way.
            if (random.Next(4) > 0)
                Kill();
            else
            {
                _game.Host.Run(1);
                Remember(Folder);
                _game.End();
            }
            Open();
        }
        var delivered = ClaimableClientRewardsData.Instance.GetClaimedRewards()!.Keys;
        // A subset and not an equal set, since a purchase may be delivered and confirmed before
        // the book is read.
        Assert.True(_paid.IsSubsetOf(delivered), $"seed {seed}: paid, but not delivered: {string.Join(", ", _paid.Except(delivered))}");
        // Catches what was given twice: three claims must have brought exactly 300 coins.
        Assert.Equal(before + Worth * delivered.Count, PlayerData.Coin);
        // With no delivery at all, the two checks above would hold without testing anything.
        Assert.True(delivered.Count > 0);
    }

    private void Open()
    {
        _game.OpenLobby();
        _game.Until(static () => NelvoApplication.RootContainer.Resolve<InAppController>().IsInitialized());
        _game.Host.Run(0.5f);
    }

    private static void Buy(PurchaseChoice choice)
    {
        NelvoApplication.RootContainer.Resolve<LocalStore>().Ask = _ => Task.FromResult(choice);
        NelvoApplication.RootContainer.Resolve<InAppController>().BuyProduct(
            new(Coins, null, static () => NelvoApplication.RootContainer.Resolve<IStoreGrants>().ApplyPurchase(Coins), null, null, null), Coins);
    }

    /// <summary>Later writes are ignored. The store's file is copied first, since it must not know more than the game.</summary>
    private void Kill()
    {
        // Copy never overwrites, so leftovers of the previous kill would be taken for the present
        // state.
        TemporaryFolder.Delete(_kept);
        Copy(Folder, _kept, Book);
        Copy(Folder, _kept, "*");
        Remember(_kept);
        // Ending the game may still write files. They are deleted below and replaced by the copy
        // made before.
        _game.End();
        foreach (var file in Directory.EnumerateFiles(Folder, "*", SearchOption.AllDirectories))
            File.Delete(file);
        Copy(_kept, Folder, "*");
    }

    private void Remember(string folder)
    {
        foreach (var book in Directory.EnumerateFiles(folder, Book, SearchOption.AllDirectories))
            _paid.UnionWith(
                JArray.Parse((string?)JObject.Parse(File.ReadAllText(book))["unconfirmed"] ?? "[]")
                    .Select(static purchase => (string)purchase["TransactionId"]!));
    }

    private static void Copy(string from, string to, string files)
    {
        // ".running" is the game's lock, and unfinished files don't count yet.
        foreach (var file in Directory.EnumerateFiles(from, files, SearchOption.AllDirectories)
            .Where(static file => !Path.GetFileName(file).StartsWith('.') && !file.EndsWith(".tmp")))
        {
            var target = Path.Combine(to, Path.GetRelativePath(from, file));
            Directory.CreateDirectory(Path.GetDirectoryName(target)!);
            // The first copy wins: the book taken at the start of Kill isn't replaced by a newer
            // one when all files are copied.
            if (!File.Exists(target))
                File.Copy(file, target);
        }
    }
}
