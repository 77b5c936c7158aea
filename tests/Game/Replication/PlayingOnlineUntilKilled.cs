using Data.DataBaseNS;

namespace Nelvora.Game.Tests.Replication;

/// <summary>Anna plays without end. Reports what she has seen as hers, and what the backend has confirmed.</summary>
internal static class PlayingOnlineUntilKilled
{
    public static void Play(Uri backend, string device)
    {
        FrameTime.Current.IsReal = true;
        using var game = new OnlineGame(backend, device);
        Console.WriteLine($"found {game.Owned.Min()}");
        Console.WriteLine($"seen {PlayerData.Coin}");
        while (true)
        {
            for (var i = 0; i < 10; i++)
            {
                game.Earn();
                Console.WriteLine($"seen {PlayerData.Coin}");
            }
            game.UntilAllIsSent();
            Console.WriteLine($"safe {game.Owned.Min()}");
        }
    }
}
