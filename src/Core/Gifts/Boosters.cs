namespace Modules.Booster.Scripts
{
    /// <summary>The boosters for use in a level. SizeIncrease makes everything around the hole smaller.</summary>
    public enum BoosterType
    {
        Compass = 0,
        TimeFreeze = 1,
        SizeIncrease = 2,
        Magnet = 4,
    }

    /// <summary>How much the player has seen of the tutorial for an unlimited booster.</summary>
    public enum TutorialShowKind
    {
        None = 0,
        NotShowed = 1,
        WillBeShownFirstTime = 2,
        WillBeShown = 3,
        Shown = 4,
    }

    /// <summary>Boosters that are free for a while.</summary>
    public enum LimitedBoosterType
    {
        LimitedCompass = 0,
        LimitedTimeFreeze = 1,
        LimitedSizeIncrease = 2,
        LimitedMagnet = 4,
        None = 5,
    }

    public static class BoosterSignalMapper
    {
        /// <summary>Sent when the player asks for a booster that has to be bought.</summary>
        public static Type ToSignal(BoosterType kind) => kind switch
        {
            BoosterType.Compass => typeof(CompassButtonSignal),
            BoosterType.TimeFreeze => typeof(TimeFreezeButtonSignal),
            BoosterType.SizeIncrease => typeof(SizeIncreaseButtonSignal),
            BoosterType.Magnet => typeof(MagnetButtonSignal),
            _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
    }

    /// <summary>The names under which boosters are stored.</summary>
    public static class BoosterToStringMapper
    {
        public const string Compass = "compass", TimeFreeze = "timeFreeze", SizeIncrease = "sizeIncrease", Magnet = "magnet";

        public static string AsString(BoosterType kind) => kind switch
        {
            BoosterType.Compass => Compass,
            BoosterType.TimeFreeze => TimeFreeze,
            BoosterType.SizeIncrease => SizeIncrease,
            BoosterType.Magnet => Magnet,
            _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
    }
}

namespace Quillfen.Nelvora.Common.Common
{
    /// <summary>The boosters that are chosen before a level and work from its beginning.</summary>
    public enum PreBoosterKind
    {
        None = 0,
        Lightning = 1,
        Hourglass = 2,
        XpExtra = 3,
    }

    public static class PreBoosterMapper
    {
        public static Type ToSignal(PreBoosterKind kind) => Of(kind).Signal;
        public static string ToStateName(PreBoosterKind kind) => Of(kind).State;

        /// <summary>The configuration names them by what they do.</summary>
        public static string ToConfigFieldName(PreBoosterKind kind) => Of(kind).Config;

        private static (Type Signal, string State, string Config) Of(PreBoosterKind kind) => kind switch
        {
            PreBoosterKind.Lightning => (typeof(LightningPreBoosterButtonSignal), "lightning", "xpIncrease"),
            PreBoosterKind.Hourglass => (typeof(HourglassPreBoosterButtonSignal), "hourglass", "timeIncrease"),
            PreBoosterKind.XpExtra => (typeof(XpExtraPreBoosterButtonSignal), "xpExtra", "extraXp"),
            PreBoosterKind.None or _ => throw new ArgumentOutOfRangeException(nameof(kind)),
        };
    }
}
