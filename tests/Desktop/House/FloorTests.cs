using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;

namespace Nelvora.Desktop.Tests.House;

/// <summary>The house has floors: whoever stands on one uses what lies below, never what lies above.</summary>
public partial class FloorTests
{
    private static readonly SourceMap Sources = new(
        Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll").Where(file => !file.EndsWith(".Tests.dll")).Select(Assembly.LoadFrom));

    /// <summary>Each line of floors.txt is a floor, the lowest first; folders on one line may use each other.</summary>
    [Fact]
    public void NobodyUsesWhatLiesAbove()
    {
        var heights = File.ReadLines(Floors()).SelectMany(static (floor, height) => floor.Split(' ').Select(folder => (folder, height))).ToDictionary();
        var found = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var (file, named) in Sources.Namings)
        {
            if (named is not Type type || FolderOf(file) is not { } user || FolderOf(Sources.FileOf(type)) is not { } used)
                continue;
            // Seen from outside, the hole game is one folder.
            if (Outermost(user) != Outermost(used))
                (user, used) = (Outermost(user), Outermost(used));
            if (HeightOf(used) > HeightOf(user))
                found.Add($"{user} uses {used}: {NameOf(Outermost(type))}");
        }
        Assert.True(found.Count == 0, $"A lower folder uses a higher one. Move the class, let it ask for an interface on its own floor, or send a signal.\n{string.Join('\n', found)}");

        int HeightOf(string folder)
        {
            if (!heights.TryGetValue(folder, out var height))
                Assert.Fail($"{folder} stands on no floor: give it a line in floors.txt, behind all that it uses.");
            return height;
        }
    }

    /// <summary>Its lines that aren't indented name what can be had without being given it. The files below them still take it so, in as many places as the number says, or in one.</summary>
    [Fact]
    public void NobodyFetchesServices()
    {
        var list = new DebtList("fetching.txt");
        var found = Sources.Namings.Where(static naming => naming.Named is MethodInfo { IsStatic: true })
            .GroupBy(static naming => (Head: NameOf((MethodInfo)naming.Named), Path.GetFileName(naming.File)), Sources.PlacesOf)
            .Where(use => list.Heads.Contains(use.Key.Head));
        list.Settle(found.ToDictionary(static use => use.Key, static use => use.Sum()), "Take it in the constructor, or in a view's method marked [Inject].");
    }

    /// <summary>So that whoever changes the game needn't read what lies in the folders "Spare".</summary>
    [Fact]
    public void TheGameUsesNothingSpare()
    {
        Assert.Contains(Sources.Namings, static naming => SourceMap.IsSpare(naming.File));
        // What the compiler writes by itself lies in obj.
        var used = Sources.Namings.Where(static naming => !SourceMap.IsSpare(naming.File) && !naming.File.Contains("/obj/") && SourceMap.IsSpare(Sources.FileOf(naming.Named)))
            .Select(static naming => $"{naming.Named.DeclaringType?.Name}.{naming.Named.Name} is used by {naming.File.Split("/src/")[^1]}").ToHashSet();
        Assert.True(used.Count == 0, $"Move these out of \"Spare\", to who uses them.\n{string.Join('\n', used)}");
    }

    /// <summary>What uncalled.txt names, only tests, scripts and other builds of the game may call. An interface stands there for those who keep its promise.</summary>
    [Fact]
    public void TheGameKeepsNothingThatNobodyCalls()
    {
        var calls = new Calls(Sources, new SourceMap([Assembly.Load("nelvora")]));
        var found = Sources.Methods
            .Where(method => method is { IsPublic: true, IsSpecialName: false } && !calls.Reach(method) && !IsFoundByAttribute(method)
                && !SourceMap.IsSpare(Sources.FileOf(method)) && !method.DeclaringType!.IsSubclassOf(typeof(Delegate)))
            .GroupBy(method => (Head: Path.GetFileName(Sources.FileOf(method)!), method.Name));
        new DebtList("uncalled.txt").Settle(found.ToDictionary(static method => method.Key, static method => method.Count()), "The game calls none of these: delete them.");
    }

    /// <summary>Or written by the compiler, which marks each async method for the debugger if it builds for one.</summary>
    private static bool IsFoundByAttribute(MethodInfo method) => method.GetCustomAttributesData().Select(static attribute => attribute.AttributeType)
        .Where(static type => type != typeof(DebuggerStepThroughAttribute))
        .Any(static type => type.Namespace != typeof(ExtensionAttribute).Namespace || type == typeof(CompilerGeneratedAttribute) || type == typeof(ModuleInitializerAttribute));

    private static string NameOf(Type type) => type.Name.Split('`')[0];

    /// <summary>Singletons stand under their own names, wherever their instance is declared.</summary>
    private static string NameOf(MethodInfo method)
    {
        var owner = method.DeclaringType!;
        return $"{(owner.IsGenericType ? owner.GetGenericArguments()[0] : owner).Name}.{method.Name.Replace("get_", "")}";
    }

    private static string Floors([CallerFilePath] string own = "") => Path.GetFullPath("../floors.txt", own);
    private static string? FolderOf(string? file) => Folder().Match(file ?? "") is { Success: true } match ? match.Groups["folder"].Value : null;
    private static string Outermost(string folder) => folder.Split('/')[0];
    private static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    // Only these projects have an order inside, and HoleGame has one of its own; between the others the compiler watches.
    // What the compiler writes by itself lies in obj.
    [GeneratedRegex(@"/src/(Screens|Game|Play)/(?!obj/)(?<folder>HoleGame/\w+(?=/)|[^/]+)")]
    private static partial Regex Folder();
}
