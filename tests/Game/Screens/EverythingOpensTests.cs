/*
 * Builds templates and gallery samples one by one and lets each live briefly in a host, so that a
 * part that throws when it is built, run or destroyed fails under its own name. The cases come
 * from static scans of the game's assembly, so a new template or sample is tested without a change
 * here.
 */
using Nelvora.Core.StartUp;
using Nelvora.Engine.Hosting;
using Nelvora.Engine.Scenes;
using Nelvora.Engine.Views;
using Nelvora.Game.Screens;

namespace Nelvora.Game.Tests.Screens;

public sealed class EverythingOpensTests : IDisposable
{
    private readonly GameHost _host = new();

    /// <summary>
    /// The host's field is initialized before this body runs, so services that it registered are
    /// removed again and the parts must open without them.
    /// </summary>
    public EverythingOpensTests() => ServiceLocator.Clear();

    public void Dispose()
    {
        _host.Dispose();
        ServiceLocator.Clear();
    }

    public static TheoryData<string> TemplateNames()
    {
        Templates.Scan(typeof(UIContainer).Assembly);
        // The container of all screens needs its services: its own tests open it.
        return [.. Templates.Addresses.Where(address => !address.StartsWith("Test") && address != "UIContainer")];
    }

    public static TheoryData<string> SampleNames()
    {
        Samples.Scan(typeof(UIContainer).Assembly);
        return [.. Samples.All.Select(sample => sample.Name)];
    }

    [Theory]
    [MemberData(nameof(TemplateNames))]
    public void EveryTemplateIsBuiltAndLives(string address) => Live(Templates.Create(address));

    [Theory]
    [MemberData(nameof(SampleNames))]
    public void EverySampleOfTheGalleryOpens(string name)
    {
        // Called for its scan, not for its result: samples may need the templates.
        TemplateNames();
        var sample = Samples.Find(name)!.Create();
        if (sample is IPart part)
            Live(part.Whole);
    }

    private void Live(SceneObject part)
    {
        // The test's own context would wait for endless scripts.
        SynchronizationContext.SetSynchronizationContext(_host.Main);
        _host.World.Add(part);
        _host.Run(0.2f);
        part.Destroy();
        // Runs once more so that work left over from the destroyed part can still fail the test.
        _host.Run(0.05f);
    }
}
