// Stands in for a folder that has no sources of its own yet.
