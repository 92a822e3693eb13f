namespace Crownmere;

/// <summary>How far the war between kingdoms is.</summary>
public enum CrossStatus
{
    ACT_STATE_NULL = 0, ACT_STATE_NOT_OPEN = 1, ACT_STATE_OPENING = 2, ACT_STATE_AWARD = 3, ACT_STATE_OVER = 4,
}
