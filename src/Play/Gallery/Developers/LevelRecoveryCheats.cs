/*
 * Gives developers a popup that tells whether a snapshot of a broken-off level is kept, and lets
 * them delete it or kill the process. The installer binds the tool, the tool hands its snapshot
 * service to a new panel each time it opens, and the panel loads the snapshot again after every
 * change it makes.
 */
using System.Diagnostics;
using Nelvora.Game.Gallery.Developers;
using Nelvora.Game.Levels.Recovery;
using Quillfen.Nelvora.Localization;
using static Nelvora.Game.Presentation.Theme.Pieces;

namespace Quillfen.Nelvora.LevelRecoveryMode;

public sealed class LevelRecoveryCheatsScriptableInstaller : IDeveloperInstaller
{
    public void InstallBindings(Container container) => container.Bind<LevelRecoveryTool>().AsInterfaces().Single();
}

public sealed class LevelRecoveryTool(ILevelSnapshotService snapshots) : IDeveloperTool
{
    public string Name => "Broken-off level";
    public void Open(SceneObject place) => place.Add(new LevelRecoveryCheatsPanel(snapshots).SceneObject);
}

/// <summary>Shows whether a level can be resumed, and has the quickest way to interrupt one.</summary>
public sealed class LevelRecoveryCheatsPanel : Component
{
    private readonly ILevelSnapshotService _snapshots;
    private readonly LocalizedText _kept = Label("", LargeInk, 860, lines: 2);

    public LevelRecoveryCheatsPanel(ILevelSnapshotService snapshots)
    {
        _snapshots = snapshots;
        ToolPopup.Make("Broken off", 900, Close,
            _kept.Top(150),
            Label("With --data the next start goes on with it.", SmallInk, 860).Top(310),
            Button("Forget it", Forget, Blue, 760, 140).Bottom(240),
            Button("Kill the game", static () => Process.GetCurrentProcess().Kill(), Red, 760, 140).Bottom(60)).With(this);
    }

    protected override void OnStart() => Show().Forget();

    private async Task Show()
    {
        var level = await _snapshots.LoadSnapshot();
        // The panel may have been closed while the snapshot was loading. Null and empty both count
        // as no level; a length of 1536 is shown as 1.5 kB.
        if (!IsDestroyed)
            _kept.SetNonLocalizedText(level is { Length: > 0 } ? $"A level is kept, {level.Length / 1024f:0.0} kB" : "No level is kept");
    }

    private void Forget()
    {
        _snapshots.CleanSnapshot();
        // Asks the service again, so the label tells what it returns after the deletion.
        Show().Forget();
    }

    private void Close() => SceneObject.Destroy();
}
