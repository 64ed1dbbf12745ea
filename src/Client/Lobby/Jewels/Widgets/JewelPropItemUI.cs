/*
 * Shows one property line, its name beside its value with a plus sign.
 */
namespace Skarn.Client;

[FindsControls]
public sealed class JewelPropItemUI : Component
{
    public Label nameText = null!, propText = null!;

    public void SetProp(JewelPropStr jewelProp) => (nameText.text, propText.text) = (jewelProp.propName, "+" + jewelProp.propStr);
}
