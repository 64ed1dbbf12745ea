global using Skarn.Net;
global using Skarn.Sim;
