namespace Quillfen.Nelvora.NelvoPassV2.Runtime;

/// <summary>Whether a prize needs the pass: NelvoPassRewardClaimType tells it.</summary>
public enum NelvoPassRewardType
{
    Free = 0,
    Paid = 1,
}
