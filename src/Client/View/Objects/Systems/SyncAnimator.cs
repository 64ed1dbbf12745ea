namespace Skarn.Client;

public static class SyncAnimator
{
    /// <summary>Brings a new model into the state of the old one. Triggers stay as they are.</summary>
    public static void CopyParmeters(Animator? source, Animator? to)
    {
        if (!source || !to) return;
        foreach (var parameter in source.Parameters)
        {
            switch (parameter.Type)
            {
                case AnimatorParameter.Kind.Float: to.SetFloat(parameter.Name, source.GetFloat(parameter.Name)); break;
                case AnimatorParameter.Kind.Int: to.SetInt(parameter.Name, source.GetInt(parameter.Name)); break;
                case AnimatorParameter.Kind.Bool: to.SetBool(parameter.Name, source.GetBool(parameter.Name)); break;
            }
        }
        to.Update(0);
    }
}
