/*
 * Changes coins, magnets and progress in an endless loop and prints the progress once the backup
 * with that number has been written. Main first hands two special argument forms to other classes;
 * otherwise arguments[0] is the folder that the host and the backup use.
 */
using Data.DataBaseNS;
using Modules.Booster.Scripts;
using Modules.BoosterInventory.Runtime;
using Nelvora.Core.Files;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Game.Tests.Screens;

namespace Nelvora.Game.Tests.Persistence;

/// <summary>Wins one level after another until the process is killed.</summary>
internal static class PlayingUntilKilled
{
    public static GenericBoosterInventoryData Magnets => BoosterData.Instance.model.InventoryData[BoosterType.Magnet];

    public static void Main(string[] arguments)
    {
        // Must stand before the general form with two arguments, which would also match "claim"
        // and a folder.
        if (arguments is ["claim", var folder])
            Rewards.ClaimingUntilKilled.Play(folder);
        if (arguments is [var device, var backend])
            Replication.PlayingOnlineUntilKilled.Play(new Uri(backend), device);
        using var host = new GameHost();
        host.Part<GameFolders>().Use(arguments[0]);
        var backup = new TestModel(new FileSystemUtility(new FakeLogger()));
        host.Finish(backup.Load());
        while (true)
        {
            PlayerData.AddToCoin(10);
            var magnets = Magnets;
            magnets.Add(1);
            magnets.TimeLimitedInventory += TimeSpan.FromMinutes(1);
            BoosterData.SaveData();
            PlayerData.Progress++;
            backup.Data.Set(PlayerData.Progress);
            // NextWrite runs up to its await when it is called, so it is subscribed before
            // SaveToDisk starts. Called afterwards, it could miss the signal and the loop would
            // wait forever.
            var isWritten = backup.NextWrite();
            backup.SaveToDisk();
            while (!isWritten.IsCompleted)
                host.RunFrame(0.01f);
            Console.WriteLine(PlayerData.Progress);
        }
    }
}
