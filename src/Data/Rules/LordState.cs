namespace Crownmere;

/// <summary>Where the lord is: at home, on a march, in the refuge, dead or in somebody's prison.</summary>
public enum LordState
{
    LORD_STATE_NULL, LORD_STATE_NORMAL, LORD_STATE_MARCH, LORD_STATE_SHELTER, LORD_STATE_DIED, LORD_STATE_PRISON,
}
