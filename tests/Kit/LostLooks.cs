/*
 * Makes bundle loading fail on demand: once the static flag is set, this answers under the
 * bundles' own provider id with an exception.
 */
using Nelvora.Core.Contracts;
using Nelvora.Game.Assets;
using RemoteContent;

namespace Nelvora.Tests;

/// <summary>Makes bundles unavailable, beginning with each start at which they are marked as lost.</summary>
public sealed class LostLooks(ContentSystem content) : ILocalDataUpdate, IContentProvider
{
    public static bool AreLost { get; set; }

    public LocalDataPlace Place => LocalDataPlace.DailyReward;
    public string ProviderId => RemoteContentConstants.AssetBundlesProviderId;

    public void UpdateLocalData()
    {
        // The flag counts only at this moment. Index 0 puts this ahead of the providers already
        // listed.
        if (AreLost)
            content.Providers.Insert(0, this);
    }

    public void Provide(ProvideHandle handle) => handle.Complete(null, false, new IOException("this bundle is lost"));
}

[RootInstaller]
public sealed class LostLooksInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<LostLooks>().AsInterfaces().Single();
}
