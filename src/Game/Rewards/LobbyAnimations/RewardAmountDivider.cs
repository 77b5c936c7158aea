namespace Modules.Reward.Scripts.Animations;

public static class RewardAmountDivider
{
    /// <summary>Divides an amount into equal shares; the first share also gets the remainder.</summary>
    public static List<int> GetDividedAmounts(int totalAmount, int visualCount)
    {
        if (totalAmount < 1)
            return [];
        if (totalAmount < visualCount)
            return [totalAmount];
        var amounts = Enumerable.Repeat(totalAmount / visualCount, visualCount).ToList();
        amounts[0] += totalAmount % visualCount;
        return amounts;
    }
}
