/*
 * Builds the templates of the game one by one, first to see that they live for some frames without
 * an error, then to see that their words are in the text table. Both tests collect what is wrong
 * and fail at the end, so one run names all the culprits.
 */
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Storage;
using Nelvora.Engine.Views;
using Nelvora.Game.Presentation.Localization;
using Nelvora.Game.StartUp;

namespace Nelvora.Game.Tests.Gallery;

public sealed class TemplatesTests
{
    [Fact]
    public void EveryTemplateIsBuiltAndLives()
    {
        // Must come first: the list of addresses is read after it.
        GameParts.MakeKnown();
        var errors = new List<string>();
        // These need their services: the tests of the start open them.
        foreach (var address in Templates.Addresses.Where(address => !address.StartsWith("Test") && address is not ("UIContainer" or "PlayScreen" or "HoleGamePlayScreen")))
        {
            using var host = new GameHost();
            host.Failed += error => errors.Add($"{address}: {error}");
            host.World.Add(Templates.Create(address));
            // Errors in these frames arrive through Failed and do not stop the loop.
            host.Run(0.1f);
        }
        Assert.True(errors.Count == 0, string.Join("\n", errors));
    }

    /// <summary>Words that a view brings along are their own key.</summary>
    [Fact]
    public void TheWordsOfEveryScreenStandInTheTables()
    {
        using var host = new GameHost();
        GameParts.MakeKnown();
        var (known, missing) = (host.Part<ContentResources>().LoadTable<Dictionary<string, string>>("texts"), new SortedSet<string>());
        foreach (var address in Templates.Addresses.Where(static address => !address.StartsWith("Sample")))
        {
            // Hidden texts count too. A key without a letter, such as "0/3", needs no entry.
            var texts = Templates.Create(address).GetAllInChildren<TMPLocalization>(includeInactive: true);
            missing.UnionWith(texts.Select(text => text.LocalizedKey).Where(key => key.Any(char.IsLetter) && !known.ContainsKey(key)).Select(key => $"{key} ({address})"));
        }
        Assert.True(missing.Count == 0, "content/texts lacks:\n" + string.Join("\n", missing));
    }
}
