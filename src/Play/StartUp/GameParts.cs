using System.Reflection;
using Nelvora.Core.StartUp;
using Nelvora.Engine.Views;
using Nelvora.Game.GameLoop;
using Nelvora.Game.Screens;

namespace Nelvora.Game.StartUp;

/// <summary>The assemblies of the game, the lowest first: their installers run in this order.</summary>
public static class GameParts
{
    public static readonly Assembly[] All =
        [
            typeof(NelvoApplication).Assembly, typeof(UIContainer).Assembly,
            typeof(GameStateManager).Assembly, typeof(GameParts).Assembly, .. Features(),
        ];

    /// <summary>Services, templates and samples are found in them, without a list written anywhere.</summary>
    public static void MakeKnown()
    {
        ReflectionUtility.Register(All);
        foreach (var part in All)
        {
            Templates.Scan(part);
            Samples.Scan(part);
        }
    }

    /// <summary>The feature assemblies are found beside the program, since no other part refers to them.</summary>
    private static IEnumerable<Assembly> Features() =>
        // By default, a pattern means what it did in old Windows, and Wine then finds nothing.
        Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.Features.*.dll", new EnumerationOptions { MatchType = MatchType.Simple })
            .Order(StringComparer.Ordinal)
            .Select(static file => Assembly.Load(Path.GetFileNameWithoutExtension(file)));
}
