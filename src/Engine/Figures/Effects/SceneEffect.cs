namespace Crownmere.Engine.Figures;

public enum Recipe
{
    Slash, Impact, Arrow, Orb, Beam, Aura, Heal, Shield, Crack, Meteor, Ice, BuffUp, BuffDown, Stun, Dust, Fire, Rays, Confetti, Spot,
}

/// <summary>
/// One effect at one moment; Time runs from 0 to 1. Arrows, orbs and beams go from hand to breast, a meteor from the sky to the ground
/// (it hits at 0.5); all others happen at To: blows at the breast, spells at the feet. Only Slash needs the attacker's heading.
/// </summary>
public readonly record struct SceneEffect(
    Recipe Recipe, Vector3 From, Vector3 To, SKColor Color, float Size = 1, float Heading = 0, float Time = 0);
