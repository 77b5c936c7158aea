using System.Text.RegularExpressions;
using Newtonsoft.Json.Linq;

namespace Nelvora.Desktop.Tests.House;

public partial class ToggleTests
{
    /// <summary>Else nobody knows of it, and the backend's page can't turn it on.</summary>
    [Fact]
    public void EveryToggleThatIsAskedForStandsInTheFile()
    {
        var root = Repository.Root;
        var toggles = (JObject)JObject.Parse(File.ReadAllText(Path.Combine(root, "content/configuration/toggles.json")))["featureToggles"]!;
        Assert.Empty(Directory.EnumerateFiles(Path.Combine(root, "src"), "*.cs", SearchOption.AllDirectories)
            .SelectMany(static file => Asked().Matches(File.ReadAllText(file)).Select(static match => match.Groups["name"].Value))
            .Where(name => !toggles.ContainsKey(name)).Distinct());
    }

    [GeneratedRegex("""GetToggle(WithDefaultValueTrue)?\(\s*"(?<name>[^"]+)""")]
    private static partial Regex Asked();
}
