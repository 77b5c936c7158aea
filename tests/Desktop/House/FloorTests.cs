using System.Diagnostics;
using System.Reflection;
using System.Runtime.CompilerServices;
using System.Text.RegularExpressions;
using Nelvora.Core.Signals;

namespace Nelvora.Desktop.Tests.House;

/// <summary>Folders are ordered in floors: code may use what is on lower floors, but nothing on higher ones.</summary>
public partial class FloorTests
{
    private static readonly SourceMap Sources = new(
        Directory.GetFiles(AppContext.BaseDirectory, "Nelvora.*.dll").Where(file => !file.EndsWith(".Tests.dll")).Select(Assembly.LoadFrom));

    /// <summary>Each line of floors.txt is a floor, beginning with the lowest. Folders on the same line may use each other.</summary>
    [Fact]
    public void NoFolderUsesOneAboveIt()
    {
        var heights = File.ReadLines(Floors())
            .SelectMany(static (floor, height) => floor.Split(' ').Select(folder => (folder, height)))
            .ToDictionary();
        var found = new SortedSet<string>(StringComparer.Ordinal);
        foreach (var (file, named) in Sources.Namings)
        {
            if (named is not Type type || FolderOf(file) is not { } user || FolderOf(Sources.FileOf(type)) is not { } used)
                continue;
            // For other folders, HoleGame counts as one folder.
            if (Outermost(user) != Outermost(used))
                (user, used) = (Outermost(user), Outermost(used));
            if (HeightOf(used) > HeightOf(user))
                found.Add($"{user} uses {used}: {NameOf(Outermost(type))}");
        }
        Assert.True(
            found.Count == 0,
            $"A lower folder uses a higher one. Move the class, let it ask for an interface on its own floor, or send a signal.\n{string.Join('\n', found)}");

        int HeightOf(string folder)
        {
            if (!heights.TryGetValue(folder, out var height))
                Assert.Fail($"{folder} stands on no floor: give it a line in floors.txt, behind all that it uses.");
            return height;
        }
    }

    /// <summary>
    /// In fetching.txt, the lines without indentation are static accessors that new code shouldn't use. The files below still use
    /// them, as often as the number says, or once.
    /// </summary>
    [Fact]
    public void NewCodeUsesNoStaticAccessors()
    {
        var list = new DebtList("fetching.txt");
        var found = Sources.Namings.Where(static naming => naming.Named is MethodInfo { IsStatic: true })
            .GroupBy(static naming => (Head: NameOf((MethodInfo)naming.Named), Path.GetFileName(naming.File)), Sources.PlacesOf)
            .Where(use => list.Heads.Contains(use.Key.Head));
        list.Settle(
            found.ToDictionary(static use => use.Key, static use => use.Sum()),
            "Take it in the constructor, or in a view's method marked [Inject].");
    }

    /// <summary>So engineers can ignore the folders named "Spare".</summary>
    [Fact]
    public void TheGameUsesNothingSpare()
    {
        Assert.Contains(Sources.Namings, static naming => SourceMap.IsSpare(naming.File));
        // Code that the compiler generates is in obj.
        var used = Sources.Namings
            .Where(
                static naming => !SourceMap.IsSpare(naming.File) && !naming.File.Contains("/obj/") && SourceMap.IsSpare(Sources.FileOf(naming.Named)))
            .Select(static naming => $"{naming.Named.DeclaringType?.Name}.{naming.Named.Name} is used by {naming.File.Split("/src/")[^1]}")
            .ToHashSet();
        Assert.True(used.Count == 0, $"Move these out of \"Spare\", to who uses them.\n{string.Join('\n', used)}");
    }

    /// <summary>
    /// Otherwise engineers would look for the sender of what a class listens to. Move such a signal and its listeners to "Spare". If that isn't
    /// possible, its summary ends with "The game never sends it."
    /// </summary>
    [Fact]
    public void SignalsThatTheGameNeverSendsSayIt()
    {
        var uses = Sources.Namings.Where(static naming => !SourceMap.IsSpare(naming.File))
            .Select(static naming => naming.Named)
            .OfType<MethodInfo>()
            .Where(static method => method.IsGenericMethod)
            .SelectMany(
                static method => method.GetGenericArguments(),
                static (method, type) => (Signal: type, Listens: method.Name is "Listen" or "ListenWhileOpen" or "Begin"))
            .Where(static use => use.Signal is { IsGenericParameter: false } type && type.IsSubclassOf(typeof(BaseSignal)))
            .ToLookup(static use => use.Listens, static use => use.Signal.Name);
        var silent = uses[true].Except(uses[false]);
        var marked = Directory.EnumerateFiles(Path.Combine(Repository.Root, "src"), "*.cs", SearchOption.AllDirectories)
            .Where(static file => !SourceMap.IsSpare(file.Replace('\\', '/')))
            .SelectMany(static file => MarkedSignal().Matches(File.ReadAllText(file)), static (_, signal) => signal.Groups["name"].Value);
        Assert.Equal(silent.Order(), marked.Order());
    }

    /// <summary>
    /// The methods in uncalled.txt are only called by tests, scripts and other builds of the game. If an
    /// interface is listed, so are its implementations.
    /// </summary>
    [Fact]
    public void TheGameKeepsNothingThatNobodyCalls()
    {
        var calls = new Calls(Sources, new SourceMap([Assembly.Load("nelvora")]));
        var found = Sources.Methods
            .Where(method => method is { IsPublic: true, IsSpecialName: false } && !calls.Reach(method) && !IsFoundByAttribute(method)
                && !SourceMap.IsSpare(Sources.FileOf(method)) && !method.DeclaringType!.IsSubclassOf(typeof(Delegate)))
            .GroupBy(method => (Head: Path.GetFileName(Sources.FileOf(method)!), method.Name));
        new DebtList("uncalled.txt")
            .Settle(found.ToDictionary(static method => method.Key, static method => method.Count()), "The game calls none of these: delete them.");
    }

    /// <summary>Also true for generated methods: debug builds mark each async method with an attribute.</summary>
    private static bool IsFoundByAttribute(MethodInfo method) => method.GetCustomAttributesData()
        .Select(static attribute => attribute.AttributeType)
        .Where(static type => type != typeof(DebuggerStepThroughAttribute))
        .Any(
            static type => type.Namespace != typeof(ExtensionAttribute).Namespace
                || type == typeof(CompilerGeneratedAttribute)
                || type == typeof(ModuleInitializerAttribute));

    private static string NameOf(Type type) => type.Name.Split('`')[0];

    /// <summary>Singletons are listed under the name of their own type, even if a base class declares the instance.</summary>
    private static string NameOf(MethodInfo method)
    {
        var owner = method.DeclaringType!;
        return $"{(owner.IsGenericType ? owner.GetGenericArguments()[0] : owner).Name}.{method.Name.Replace("get_", "")}";
    }

    private static string Floors([CallerFilePath] string own = "") => Path.GetFullPath("../floors.txt", own);
    private static string? FolderOf(string? file) => Folder().Match(file ?? "") is { Success: true } match ? match.Groups["folder"].Value : null;
    private static string Outermost(string folder) => folder.Split('/')[0];
    private static Type Outermost(Type type) => type.DeclaringType is { } outer ? Outermost(outer) : type;

    [GeneratedRegex(@"The game never sends it\.</summary>\s+public sealed class (?<name>\w+)")]
    private static partial Regex MarkedSignal();

    // Only these projects have an order of folders, and HoleGame has its own. Between other projects, the compiler checks it.
    // Code that the compiler generates is in obj.
    [GeneratedRegex(@"/src/(Screens|Game|Play)/(?!obj/)(?<folder>HoleGame/\w+(?=/)|[^/]+)")]
    private static partial Regex Folder();
}
