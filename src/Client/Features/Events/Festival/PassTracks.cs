namespace Crownmere;

/// <summary>One of the three rewards that each level of the festival's pass has.</summary>
/// <param name="Reward">Its column in the table "festival_token".</param>
/// <param name="Box">The box in a level's row that shows it.</param>
/// <param name="Pack">The pass that opens it; "" for the one that all get.</param>
/// <param name="Bit">What that pass adds to "pay_type".</param>
/// <param name="Taken">The states of a level in which it was collected.</param>
sealed record PassTrack(string Reward, string Box, string Pack, int Bit, int[] Taken)
{
    public bool IsOpen(int pay_type) => (pay_type & Bit) == Bit;

    public bool IsTaken(int state) => Taken.Contains(state);
}

static class PassTracks
{
    public static readonly PassTrack[] All =
    [
        new("common_reward", "normalReward", "", 0, [1, 2, 3, 4]), new("premium_reward", "highReward", "48204", 1, [2, 4]),
        new("best_reward", "luxuryReward", "48205", 2, [3, 4]),
    ];
}
