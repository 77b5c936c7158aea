using Data.DataBaseNS;
using Nelvora.Core.Contracts;

namespace Nelvora.Tests;

/// <summary>Switches the daily gifts off at each start, after the configuration has arrived.</summary>
public sealed class DailyGifts : ILocalDataUpdate
{
    public static bool Come { get; set; }

    public LocalDataPlace Place => LocalDataPlace.DailyReward;
    public void UpdateLocalData() => DailyLoginRewardData.Config.isEnabled &= Come;
}

[RootInstaller]
public sealed class DailyGiftsInstaller : IInstaller
{
    public void InstallBindings(Container container) => container.Bind<DailyGifts>().AsInterfaces().Single();
}
