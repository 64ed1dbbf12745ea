namespace Skarn.Sim;

public sealed partial class BulletManager
{
}
