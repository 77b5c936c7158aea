namespace Nelvora.Game.MiniGames;

public static class MiniGameConst
{
    public const string MiniGame = "mini_game", MergeChainGameSubtype = "chain_event", PickingGameSubtype = "gem_hunt", SaveThePiggy = "save_the_piggy";

    /// <summary>The lessons of the picking game, by their number from 1 on.</summary>
    public static string PickingGameFtueStep(int number) => $"ftue_0{number}";
}
