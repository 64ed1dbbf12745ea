// The steps of a routine: what an iterator yields is what it waits for. Compiled into every project that writes routines.
#pragma warning disable IDE0005 // A project may not have a routine yet.
global using Steps = System.Collections.Generic.IEnumerator<Skarn.Platform.IWait?>;
