/*
 * Only stores values on its node: it has no methods and reacts to nothing.
 */
namespace Skarn.Client;

/// <summary>Carries values of its template.</summary>
public sealed class InformationElement : Component
{
    public string Name = "";
    public Sprite? Icon;
    public int Level;
    public string Desc = "";
    public int Exp;
    public Sprite? AchievementSign;
    public int AchievementLevel;
}
