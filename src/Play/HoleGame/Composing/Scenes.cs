namespace Nelvora.Game.HoleGame.Composing;

/// <summary>Cells that hold more than a picture of one kind: who stands in the middle, how many, and what is around.</summary>
internal static class Scenes
{
    public const char Bomb = 'b';

    public sealed record Scene(string Middle, int Count, float Room, string? Around = null);

    public static readonly Dictionary<char, Scene> All = new()
    {
        [Bomb] = new("BombBall", 1, 2.4f),
        ['k'] = new("clock", 1, 0.9f, "coin"),
        ['f'] = new("frog", 3, 1.5f),
        ['l'] = new("ladybird", 3, 1.5f),
        ['t'] = new("top", 2, 1.6f),
        ['u'] = new("mouse", 3, 1.5f),
        ['w'] = new("puffer", 1, 1.4f),
        ['z'] = new("racer", 2, 1.5f),
        ['n'] = new("cannon", 1, 1.5f),
        ['c'] = new("cart", 1, 1.7f),
        ['q'] = new("potion", 3, 0.9f),
        ['g'] = new("gum", 3, 0.9f),
        ['h'] = new("magnet", 3, 0.9f),
        ['y'] = new("coin", 1, 0.4f, "coin"),
        ['s'] = new("coin_m", 3, 1.5f),
        ['e'] = new("pack_m", 2, 1.5f),
    };
}
