using Data.DataBaseNS.RemoteDataNS;

namespace Data.DataBaseNS;

/// <summary>The player's lives. The earliest date means "never".</summary>
public sealed class LifeSystemModel : DataModel
{
    public int CurrentLifeCount = 5;
    [RemoteDataIgnore] public int MaxLifeCount = 5, UsualMaxLifeCount = 5;
    [RemoteDataIgnore] public int LifeRefillDurationInSeconds = 1800, UsualRefillDurationInSeconds = 1800;
    public DateTime RefillStartTime;
    [RemoteDataIgnore] public bool IsLife = true;
    public DateTime limitlessLifeStartTime;
    public long limitlessLifeStartTimeUTC;
    public int limitlessLifeDuration = 1800;

    /// <summary>The last hours without limit that seemed to be over when new ones began. Perhaps the clock was only ahead.</summary>
    [RemoteDataIgnore] public DateTime formerLimitlessLifeStartTime;
    [RemoteDataIgnore] public int formerLimitlessLifeDuration;
    [RemoteDataIgnore] public int firstLimitlessLifeDurationAsSeconds;

    /// <summary>Seconds without limit that were given and haven't begun.</summary>
    public int lifeQueue;
}
