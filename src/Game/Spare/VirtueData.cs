/*
 * Draws a random amount of virtue, keeps it in the shared instance and adds it to the total when
 * claimed; draw before claiming.
 */
namespace Data.DataBaseNS;

public partial class VirtueData
{
    private int _generated;

    public static int CalculateRandomVirtuePoint() => GameRandom.Shared.Range(MinVirtueToClaim, MaxVirtueToClaim);
    public static int GenerateVirtueToClaim() => Instance._generated = CalculateRandomVirtuePoint();
    public static void ClaimGeneratedVirtuePoints() => ClaimVirtuePoint(Instance._generated);
    public static void ClaimVirtuePoint(int claimedPoints) => VirtuePoint += claimedPoints;
}
