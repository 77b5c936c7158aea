namespace Nelvora.Game.Presentation.Theme;

/// <summary>Each event has a headline with its own ornament. Large events also have their own colour.</summary>
public static class EventLooks
{
    public static readonly Look Beanstalk = Look.Of("beanstalk", "8FE36B", "2FA548", "1B7A37", "0E4A26") with { Ornament = "crestLeaves" };
    public static readonly Look MeadowDash = Look.Of("meadowDash", "FF8A66", "E2331F", "AE1F16", "5E0F14") with { Ornament = "crestFlag" };
    public static readonly Look TreasureDig = Look.Of("treasureDig", "EDB070", "B06A2C", "87491C", "4C260E") with { Ornament = "crestShell" };
    public static readonly Look BloomGarden = Pieces.Pink with { Ornament = "crestFlowers" };
    public static readonly Look BalloonTrip = Pieces.Orange with { Ornament = "crestCloud" };
    public static readonly Look StarCup = Pieces.Blue with { Ornament = "crestStars" };
    public static readonly Look SeasonPass = Pieces.Pink with { Ornament = "crestPearl" };

    /// <summary>The season pass, for those who have paid for it.</summary>
    public static readonly Look GoldenRoad = Pieces.Orange with { Ornament = "crestPearl" };
    public static readonly Look WeeklyPass = Pieces.Pink with { Ornament = "crestCrystals" };
    public static readonly Look SaveThePiggy = Pieces.Pink with { Ornament = "crestBee" };
    public static readonly Look Masters = Pieces.Pink with { Ornament = "crestLaurel" };
}
